/*
 * Implements the file service of a form with requests to the `file` endpoints. The request
 * managers are bound once, so the editors that use the service never handle them.
 */
import { get, path, postRecord } from '#app/data/endpoints/endpoints.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { IFileInputManager, TmpFileAccess, TmpFileRenewal, TmpFileRequest } from './fileInputTypes.ts';

type FileAccess = Awaited<ReturnType<IFileInputManager['getFileAccess']>>;

export const createTmpFile = (rm: RequestManagers, request: TmpFileRequest) =>
  postRecord<TmpFileAccess>(rm, 'file', request);

export const renewTmpAccessFile = (rm: RequestManagers, request: TmpFileRenewal) =>
  postRecord<TmpFileAccess>(rm, 'file/renew', request);

/**
 * A record is passed on as the renewal. Status 204 becomes null, which tells the caller to keep
 * its current token, and any other bare response becomes `{}`, a renewal that names nothing new.
 */
export async function tryRenewTmpAccessFile(rm: RequestManagers, request: TmpFileRenewal) {
  const result = await postRecord<Partial<TmpFileAccess> | Response>(rm, 'file/try-renew', request);
  if (!(result instanceof Response)) return result;
  return result.status === 204 ? null : {};
}

/**
 * The path has the id before the field key, unlike the parameters: `Person`, `cv`, `p1` gives
 * `file/Person/p1/cv`. All three are strings, so the compiler would not notice a swap.
 */
export const getFileAccess = (rm: RequestManagers, entityName: string, fieldKey: string, entityId: string) =>
  get<FileAccess>(rm, path`file/${entityName}/${entityId}/${fieldKey}`);

/** @public Other builds call it. */
export const getPrivateFileAccess = (rm: RequestManagers, url: string) => get<FileAccess>(rm, url);

/** The file service of an event, for a form's `fileinputmanager`. */
export function eventFileInputManager(rm: RequestManagers): IFileInputManager {
  return {
    createTmpFile: (request) => createTmpFile(rm, request),
    renewTmpAccessFile: (request) => renewTmpAccessFile(rm, request),
    tryRenewTmpAccessFile: (request) => tryRenewTmpAccessFile(rm, request),
    getFileAccess: (entityName, fieldKey, entityId) => getFileAccess(rm, entityName, fieldKey, entityId),
  };
}
