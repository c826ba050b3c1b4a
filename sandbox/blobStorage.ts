import { randomUUID } from 'node:crypto';
import { Readable } from 'node:stream';
import { buffer } from 'node:stream/consumers';
import type { Context, Middleware } from 'koa';
import { ApiError } from './routes.ts';
import type { PlatformStore } from './store.ts';

/** A stand-in for Azure Blob Storage: Put Blob, Put Block, Put Block List and Get Blob, behind signed URLs. */

export interface StoredBlob {
  body: Buffer;
  type: string;
  disposition: string;
  /** The metadata "name": the file's name, URI-encoded. */
  name: string;
}

/** Reserved by the event API for one file. */
export interface BlobSlot {
  /** The blob's URL without a token. */
  url: string;
  accountId: string;
  isPublic: boolean;
  /** Uncommitted blocks by id. */
  blocks: Map<string, Buffer>;
  blob?: StoredBlob;
}

export const container = 'files';
const tokenLifetime = 10 * 60_000;

export class BlobStorage {
  readonly slots = new Map<string, BlobSlot>();
  readonly #tokens = new Map<string, { blobName: string; permissions: string; expiresAt: number }>();

  /** Returns a token as a query string: "r" reads, "rw" also writes. */
  sign(blobName: string, permissions: 'r' | 'rw'): string {
    const signature = randomUUID();
    this.#tokens.set(signature, { blobName, permissions, expiresAt: Date.now() + tokenLifetime });
    return `?sp=${permissions}&sig=${signature}`;
  }

  allows(sas: string, blobName: string, permission: 'r' | 'w'): boolean {
    const token = this.#tokens.get(new URLSearchParams(sas).get('sig') ?? '');
    return (
      token?.blobName === blobName && token.permissions.includes(permission) && token.expiresAt > Date.now()
    );
  }

  /** For tests: every request is refused until its token has been renewed. */
  expireTokens(): void {
    this.#tokens.clear();
  }
}

const storages = new WeakMap<PlatformStore, BlobStorage>();

export function blobStorageOf(platform: PlatformStore): BlobStorage {
  const storage = storages.get(platform) ?? new BlobStorage();
  storages.set(platform, storage);
  return storage;
}

function putBlock({ blocks }: BlobSlot, id: string, body: Buffer): void {
  const [knownId = id] = blocks.keys();
  const isBase64 = id !== '' && Buffer.from(id, 'base64').toString('base64') === id;
  if (!isBase64 || id.length !== knownId.length)
    throw new ApiError(400, 'The block ids of a blob must be Base64 texts of one length.');
  blocks.set(id, body);
}

function joinBlocks({ blocks }: BlobSlot, blockList: string): Buffer {
  const listed = [...blockList.matchAll(/<(?:Latest|Uncommitted)>([^<]*)</g)].map(([, id = '']) => {
    const block = blocks.get(id);
    if (!block) throw new ApiError(400, `The block "${id}" was never sent.`);
    return block;
  });
  return Buffer.concat(listed);
}

function put(ctx: Context, slot: BlobSlot, body: Buffer): void {
  const { comp, blockid = '' } = ctx.query;
  ctx.status = 201;
  if (comp === 'block') {
    putBlock(slot, String(blockid), body);
    return;
  }
  if (comp !== 'blocklist' && ctx.get('x-ms-blob-type') !== 'BlockBlob')
    throw new ApiError(400, 'The header x-ms-blob-type must be "BlockBlob".');
  slot.blob = {
    body: comp === 'blocklist' ? joinBlocks(slot, body.toString()) : body,
    type: ctx.get('x-ms-blob-content-type') || 'application/octet-stream',
    disposition: ctx.get('x-ms-blob-content-disposition'),
    name: ctx.get('x-ms-meta-name'),
  };
}

function get(ctx: Context, { blob }: BlobSlot): void {
  if (!blob) throw new ApiError(404, 'Nothing was uploaded to this blob.');
  // Unlike the real service, this one shares the app's origin, where an uploaded page must not run scripts.
  if (blob.type !== 'application/pdf') ctx.set('Content-Security-Policy', 'sandbox allow-downloads');
  ctx.set('Content-Disposition', blob.disposition);
  ctx.set('Content-Type', blob.type);
  ctx.body = Readable.from([blob.body]);
}

/** Serves /blob/<container>/<blob name>. */
export function serveBlobs(platform: PlatformStore): Middleware {
  const storage = blobStorageOf(platform);
  return async (ctx) => {
    ctx.set('Access-Control-Allow-Origin', '*');
    if (ctx.method === 'OPTIONS') {
      ctx.set('Access-Control-Allow-Headers', '*');
      ctx.set('Access-Control-Allow-Methods', 'GET, PUT');
      ctx.status = 204;
      return;
    }
    const body = await buffer(ctx.req);
    const blobName = ctx.path.slice(`/blob/${container}/`.length);
    const slot = storage.slots.get(blobName);
    const isWrite = ctx.method === 'PUT';
    const isAllowed =
      storage.allows(ctx.search, blobName, isWrite ? 'w' : 'r') || (!isWrite && slot?.isPublic);
    if (!slot || !isAllowed) throw new ApiError(403, 'The access token is missing, unknown or expired.');
    if (isWrite) put(ctx, slot, body);
    else get(ctx, slot);
  };
}
