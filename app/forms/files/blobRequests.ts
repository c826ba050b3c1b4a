/** The protocol of Azure Blob Storage for writing a block blob: Put Blob, or Put Block and Put Block List. */
import type { TmpFileAccess } from './fileInputTypes.ts';

export interface BlobRequest {
  /** Appended to the access token's query string. */
  query: string;
  headers: Record<string, string>;
  body: Blob | string;
  /** How many bytes of the file the body holds. */
  fileBytes: number;
}

const kibibyte = 1024;
const mebibyte = 1024 * kibibyte;

const blockSizeOf = ({ size }: Blob) => (size > 32 * mebibyte ? 4 * mebibyte : 512 * kibibyte);

/** The service requires all ids of a blob to have the same length. */
const blockId = (index: number) => btoa(`block-${String(index).padStart(6, '0')}`);

export const blobUrl = ({ url, container, blobName }: Omit<TmpFileAccess, 'sas'>): string =>
  `${url}${container}/${blobName.split('/').map(encodeURIComponent).join('/')}`;

/** The requests that store a file, in order. A block is a slice, which the browser reads only as it sends it. */
export function blobRequests(file: File): BlobRequest[] {
  const name = encodeURIComponent(file.name);
  const properties = {
    'x-ms-blob-content-type': file.type || 'application/octet-stream',
    'x-ms-blob-content-disposition': `inline; filename=${name}`,
    'x-ms-meta-name': name,
  };
  const blockSize = blockSizeOf(file);
  if (file.size <= blockSize) {
    const headers = { ...properties, 'x-ms-blob-type': 'BlockBlob' };
    return [{ query: '', headers, body: file, fileBytes: file.size }];
  }

  const ids = Array.from({ length: Math.ceil(file.size / blockSize) }, (_, index) => blockId(index));
  const blocks = ids.map((id, index) => {
    const body = file.slice(index * blockSize, (index + 1) * blockSize);
    return {
      query: `&comp=block&blockid=${encodeURIComponent(id)}`,
      headers: {},
      body,
      fileBytes: body.size,
    };
  });
  const list = ids.map((id) => `<Latest>${id}</Latest>`).join('');
  const blockList = {
    query: '&comp=blocklist',
    headers: { ...properties, 'Content-Type': 'application/xml' },
    body: `<?xml version="1.0" encoding="utf-8"?><BlockList>${list}</BlockList>`,
    fileBytes: 0,
  };
  return [...blocks, blockList];
}
