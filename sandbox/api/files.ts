import { randomUUID } from 'node:crypto';
import { blobStorageOf, container, serveBlobs } from '../blobStorage.ts';
import type { Entity } from '../model.ts';
import { type ApiCall, ApiError, type FeatureRoutes } from '../routes.ts';

/** File fields: upload slots in blob storage, their tokens, and access to stored files. */

const accountUrl = ({ origin }: ApiCall) => `${origin}/blob/`;

function writeAccess(call: ApiCall, blobName: string) {
  return {
    url: accountUrl(call),
    sas: blobStorageOf(call.platform).sign(blobName, 'rw'),
    container,
    blobName,
  };
}

function createSlot(call: ApiCall) {
  const { event, fields, caller, platform } = call;
  if (typeof fields.field !== 'string' || typeof fields.name !== 'string')
    throw new ApiError(400, 'A file needs a field and a name.');
  const field = event.fieldTemplates[String(fields.entity)]?.fields.find(({ key }) => key === fields.field);
  const blobName = randomUUID();
  blobStorageOf(platform).slots.set(blobName, {
    url: `${accountUrl(call)}${container}/${blobName}`,
    accountId: caller.accountId,
    isPublic: fields.field === 'picture' || field?.isPublicFile === true,
    blocks: new Map(),
  });
  return writeAccess(call, blobName);
}

function ownBlobName({ fields, caller, platform }: ApiCall): string {
  const blobName = String(fields.blobName);
  if (blobStorageOf(platform).slots.get(blobName)?.accountId !== caller.accountId)
    throw new ApiError(404, `There is no upload "${blobName}" of yours.`);
  return blobName;
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The record of an uploaded file, given its blob name; undefined for any other value. */
export function storedFile({ platform }: ApiCall, blobName: unknown) {
  const slot = blobStorageOf(platform).slots.get(String(blobName));
  return slot?.blob && { name: decodeURIComponent(slot.blob.name), url: slot.url, type: slot.blob.type };
}

/** Replaces the blob names in an entity's changes by file records. Localizable files are merged by language. */
export function withStoredFiles(call: ApiCall, changes: Record<string, unknown>, known?: Entity) {
  function resolve(value: unknown, before: unknown): unknown {
    if (!isRecord(value)) return storedFile(call, value) ?? value;
    const previous = isRecord(before) ? before : {};
    const holdsFiles =
      Object.values(value).some((entry) => storedFile(call, entry)) ||
      Object.values(previous).some((entry) => isRecord(entry) && entry.url);
    if (!holdsFiles) return value;
    const files = Object.entries(value).map(([language, entry]) => [
      language,
      storedFile(call, entry) ?? entry,
    ]);
    return { ...previous, ...Object.fromEntries(files) };
  }
  return Object.fromEntries(
    Object.entries(changes).map(([key, value]) => [key, resolve(value, known?.[key])]),
  );
}

/** A private file is for the person who uploaded it. Of a localizable field, the first language's is returned. */
function readAccess({ event, params, caller, platform }: ApiCall) {
  const kind = String(params.entity).toLowerCase();
  // A speaker's task is read by the id of its answer, which holds the file.
  const record = event.get(kind, params.id) ?? event.get(`${kind}answer`, params.id);
  const value = record?.[params.field ?? ''];
  const file = [value, ...Object.values(value ?? {})].filter(isRecord).find(({ url }) => url);
  if (!file) throw new ApiError(404, `The field "${params.field}" holds no file.`);
  const storage = blobStorageOf(platform);
  const blobName = String(file.url).split('/').at(-1) ?? '';
  const slot = storage.slots.get(blobName);
  if (!slot || slot.isPublic) return { url: file.url, sas: '' };
  if (slot.accountId !== caller.accountId) throw new ApiError(403, 'This file is private.');
  return { url: slot.url, sas: storage.sign(blobName, 'r') };
}

export const routes: FeatureRoutes = {
  event: {
    'POST file': createSlot,
    'POST file/renew': (call) => writeAccess(call, ownBlobName(call)),
    'POST file/try-renew': (call) => {
      const blobName = ownBlobName(call);
      const isValid = blobStorageOf(call.platform).allows(String(call.fields.sas), blobName, 'w');
      return isValid ? new Response(null, { status: 204 }) : writeAccess(call, blobName);
    },
    'GET file/:entity/:id/:field': readAccess,
  },
  servers: { blob: serveBlobs },
};
