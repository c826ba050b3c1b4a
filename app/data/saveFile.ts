import { getLogger } from '#app/helpers/logging.ts';
import { getFileDirectory } from '#app/platform/devicePlatform.ts';
import { canOpenFiles, openFile, resolveDirectory } from '#app/platform/files.ts';
import { isInShell } from '#app/platform/shell.ts';

/** How long a browser may take to begin the download. */
const downloadDelay = 40_000;

async function saveOnDevice(data: Blob | string, fileName: string, mimeType: string): Promise<void> {
  const directory = await resolveDirectory(getFileDirectory());
  const file = await directory.getFile(fileName.replaceAll('/', '-').replaceAll(' ', '_'));
  await file.write(new Blob([data], { type: mimeType }));
  await openFile(file.url, mimeType);
}

function download(data: Blob | string, fileName: string): void {
  const link = document.createElement('a');
  link.download = fileName || 'download';
  link.rel = 'noopener';
  link.href = typeof data === 'string' ? data : URL.createObjectURL(data);
  link.click();
  if (typeof data !== 'string') setTimeout(() => URL.revokeObjectURL(link.href), downloadDelay);
}

/**
 * Hands a generated file to the person: on a phone an app of their choice opens it, a browser downloads it. A
 * text is the address of the file. The outcome is only logged.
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
