import { getLogger } from '#app/helpers/logging.ts';
import { toFileName } from '#app/helpers/texts/fileName.ts';
import { getFileDirectory } from '#app/platform/devicePlatform.ts';
import { canOpenFiles, openFile, resolveDirectory } from '#app/platform/files.ts';
import { isInShell } from '#app/platform/shell.ts';

/** How long the object URL stays valid for the browser to start the download, in milliseconds. */
const revokeDelay = 40_000;

/** The phone's file plug-in reads these characters as part of a URL. */
const deviceFileName = (name: string) => toFileName(name).replace(/[#%]/g, '-').replaceAll(' ', '_');

async function saveOnDevice(data: Blob | string, fileName: string, mimeType: string): Promise<void> {
  const directory = await resolveDirectory(getFileDirectory());
  const file = await directory.getFile(deviceFileName(fileName));
  await file.write(new Blob([data], { type: mimeType }));
  await openFile(file.url, mimeType);
}

function download(data: Blob | string, fileName: string): void {
  const link = document.createElement('a');
  link.download = toFileName(fileName) || 'download';
  link.rel = 'noopener';
  // What a URL turns out to be may be a page, which must not replace the app.
  if (typeof data === 'string') link.target = '_blank';
  link.href = typeof data === 'string' ? data : URL.createObjectURL(data);
  link.click();
  if (typeof data !== 'string') setTimeout(() => URL.revokeObjectURL(link.href), revokeDelay);
}

/**
 * Opens a generated file in an app of the user's choice on a phone, or downloads it in a browser. A string
 * `data` is the file's URL. Failures are only logged.
 */
export function saveFile(data: Blob | string, fileName: string, mimeType: string): void {
  if (!isInShell()) {
    download(data, fileName);
  } else if (canOpenFiles()) {
    saveOnDevice(data, fileName, mimeType).catch((error) =>
      getLogger('Data').error(`cannot save the file ${fileName}`, error),
    );
  }
}
