import type { BlobRequest } from './blobRequests.ts';

const serviceVersion = '2021-08-06';
/** A request fails after this many milliseconds without progress. A slow one may take as long as it needs. */
const stallTimeout = 30_000;

export interface PutOptions {
  signal: AbortSignal;
  onProgress(sentBytes: number): void;
}

/** Sends one request to blob storage. It uses XMLHttpRequest because fetch reports no upload progress. */
export function putBlob(
  url: string,
  request: BlobRequest,
  { signal, onProgress }: PutOptions,
): Promise<void> {
  return new Promise((resolve, reject) => {
    const xhr = new XMLHttpRequest();
    const abort = () => xhr.abort();
    let stallTimer = setTimeout(abort, stallTimeout);
    signal.addEventListener('abort', abort);

    xhr.upload.onprogress = ({ loaded }) => {
      clearTimeout(stallTimer);
      stallTimer = setTimeout(abort, stallTimeout);
      onProgress(loaded);
    };
    xhr.onloadend = () => {
      clearTimeout(stallTimer);
      signal.removeEventListener('abort', abort);
      // A wifi network that wants a sign-in responds with a page of its own.
      const isPage = xhr.getResponseHeader('content-type')?.includes('text/html');
      if (xhr.status >= 200 && xhr.status < 300 && !isPage) resolve();
      else
        reject(
          new Error(xhr.status ? `blob storage responded ${xhr.status}` : 'blob storage did not respond'),
        );
    };

    xhr.open('PUT', url + request.query);
    xhr.setRequestHeader('x-ms-version', serviceVersion);
    for (const [name, value] of Object.entries(request.headers)) xhr.setRequestHeader(name, value);
    xhr.send(request.body);
  });
}
