import { saveFile } from '#app/data/saveFile.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isInShell } from '#app/platform/shell.ts';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import { blobUrl } from './blobRequests.ts';
import type { UploadedFile } from './FileUpload.ts';
import type { FileFieldValue, IFileInputManager } from './fileInputTypes.ts';

/** Shown by browsers without running anything. An SVG picture may hold scripts. */
const isViewable = (type: string | undefined) =>
  /^(image\/(?!svg)|video\/|text\/plain|application\/pdf)/.test(type ?? '');

/** File records come from other people's entities, and a script URL would run in the app's page. */
function webUrl(url: string | undefined): string {
  if (url && /^https?:$/.test(new URL(url, location.href).protocol)) return url;
  throw new Error('the URL of a file must be http or https');
}

/** Never in the app's own tab, where it would end a form, and a page of somebody else's could pose as the app. */
async function openOutside({ type = '', name = '', url: storedUrl }: FileFieldValue): Promise<void> {
  const url = webUrl(storedUrl);
  if (isViewable(type) || isInShell()) openInSystemBrowser(url);
  else saveFile(url, name, type);
}

function logAndRethrow(error: unknown): never {
  getLogger('Data').error('cannot open a file', error);
  throw error;
}

async function openWhenKnown(file: FileFieldValue, getUrl: () => Promise<string>): Promise<void> {
  // Browsers block a window that is opened after the response instead of during the click.
  const viewer = isViewable(file.type) && !isInShell() ? window.open('', '_blank') : null;
  if (viewer) viewer.opener = null;
  try {
    const url = await getUrl();
    if (viewer) viewer.location.assign(webUrl(url));
    else await openOutside({ ...file, url });
  } catch (error) {
    viewer?.close();
    throw error;
  }
}

/** Opens or downloads a file whose URL is still on its way. */
export function asyncFileDownload(type: string | undefined, promiseOfUrl: Promise<string>): Promise<void> {
  return openWhenKnown({ type }, () => promiseOfUrl).catch(logAndRethrow);
}

/** Opens or downloads a stored file. A private one needs a signed URL from the server. */
export function fileDownload(
  fileInputManager: IFileInputManager,
  entityName: string,
  fieldKey: string,
  entityId: string,
  file: FileFieldValue,
  isPublic?: boolean,
): Promise<void> {
  async function signedUrl() {
    const { url, sas } = await fileInputManager.getFileAccess(entityName, fieldKey, entityId);
    return url + (sas || '');
  }
  return (isPublic ? openOutside(file) : openWhenKnown(file, signedUrl)).catch(logAndRethrow);
}

/** The URL of a file that was uploaded but not yet saved with its entity, with a valid token. */
export async function uploadedFileUrl(manager: IFileInputManager, { request, access }: UploadedFile) {
  const { sas, blobName } = access;
  const renewal = await manager.tryRenewTmpAccessFile({ ...request, sas, blobName });
  if (!renewal) return blobUrl(access) + sas;
  const renewed = { ...access, ...renewal };
  // The server names either the storage account or the file itself.
  return (renewed.url.endsWith('/') ? blobUrl(renewed) : renewed.url) + (renewal.sas ?? '');
}

// For organisers' injected content.
Object.assign(globalThis, { fileDownload });
