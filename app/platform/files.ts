import type { ShellDirectory } from './plugins.ts';
import { plugin } from './shell.ts';

/** The app's files on the device. Browsers have none and use web storage and downloads instead. */
export async function resolveDirectory(url: string | undefined): Promise<ShellDirectory> {
  const files = plugin('files');
  if (!files || !url) throw new Error('no file plug-in');
  return files.resolveDirectory(url);
}

/** @public Other builds call it. */
export async function ls(directoryUrl: string) {
  return (await resolveDirectory(directoryUrl)).list();
}

export function canOpenFiles(): boolean {
  return plugin('fileOpener') !== undefined;
}

/** Lets the user choose an app that shows the file. */
export async function openFile(fileUrl: string, mimeType: string): Promise<void> {
  const opener = plugin('fileOpener');
  if (!opener) throw new Error('no file-opener plug-in');
  await opener.open(fileUrl, mimeType);
}
