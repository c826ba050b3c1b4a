import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { type BlobRequest, blobRequests, blobUrl } from './blobRequests.ts';
import type { IFileInputManager, TmpFileAccess, TmpFileRequest } from './fileInputTypes.ts';
import { putBlob } from './putBlob.ts';

/** Each state is shown as the text "filefieldeditor.upload.<state>". */
export type UploadState = 'pending' | 'pause' | 'pause.error' | 'done' | 'error' | 'stopped';

export const isPaused = (state: UploadState | undefined) => state === 'pause' || state === 'pause.error';
export const isRunning = (state: UploadState | undefined) => state === 'pending' || isPaused(state);

export interface UploadedFile {
  request: TmpFileRequest;
  access: TmpFileAccess;
}

/** Failures in a row of one request, without a new token, after which the upload pauses. */
const maxFailures = 3;
/** A server may grant a new token every time while storage stays unreachable. */
const maxAttempts = 10;

const logger = getLogger('Data');

/** Sends one file to blob storage, a request at a time. A failed request is repeated with a renewed token. */
export class FileUpload {
  /** Rejects after a failure, and with no reason after a stop. */
  readonly finished: Promise<UploadedFile>;
  readonly #file: File;
  readonly #manager: IFileInputManager;
  readonly #request: TmpFileRequest;
  readonly #onState: (state: UploadState) => void;
  readonly #outcome = withResolvers<UploadedFile>();
  readonly #aborter = new AbortController();
  #state: UploadState = 'pending';
  #storedBytes = 0;
  #sendingBytes = 0;
  #onResume: (() => void) | undefined;

  constructor(
    file: File,
    target: Pick<TmpFileRequest, 'field' | 'entity'>,
    manager: IFileInputManager,
    onState: (state: UploadState) => void,
  ) {
    this.#file = file;
    this.#manager = manager;
    this.#request = { ...target, type: file.type, name: file.name };
    this.#onState = onState;
    this.finished = this.#outcome.promise;
    this.#run().then(
      (uploaded) => {
        this.#setState('done');
        this.#outcome.resolve(uploaded);
      },
      (error) => {
        if (this.#state === 'stopped') return;
        logger.error('cannot upload a file', error);
        this.#setState('error');
        this.#outcome.reject(error);
      },
    );
  }

  /** With two decimals. */
  get percentage(): number {
    const share = (this.#storedBytes + this.#sendingBytes) / (this.#file.size || 1);
    return Math.round(share * 10_000) / 100;
  }

  /** The request under way is completed; the next one waits. */
  pause(): void {
    this.#setState('pause');
  }

  resume(): void {
    this.#setState('pending');
    this.#onResume?.();
  }

  /** Settles `finished` at once, whatever the upload is waiting for. */
  stop(): void {
    this.#setState('stopped');
    this.#aborter.abort();
    this.#outcome.reject(undefined);
  }

  #setState(state: UploadState): void {
    if (!isRunning(this.#state)) return;
    this.#state = state;
    this.#onState(state);
  }

  async #run(): Promise<UploadedFile> {
    const access = { ...(await this.#manager.createTmpFile(this.#request)) };
    if (!access.url || !access.blobName) throw new Error('the server granted no upload slot');
    for (const request of blobRequests(this.#file)) {
      await this.#sendUntilStored(request, access);
      this.#storedBytes += request.fileBytes;
    }
    return { request: this.#request, access };
  }

  async #sendUntilStored(request: BlobRequest, access: TmpFileAccess): Promise<void> {
    let failures = 0;
    let attempts = 0;
    while (!(await this.#send(request, access))) {
      const renewal = await this.#renew(access);
      failures = renewal === 'renewed' ? 0 : failures + 1;
      attempts++;
      if (renewal === 'refused' || failures === maxFailures || attempts === maxAttempts) {
        failures = 0;
        attempts = 0;
        this.#setState('pause.error');
      }
    }
  }

  /** Resolves with whether storage accepted the request. */
  async #send(request: BlobRequest, access: TmpFileAccess): Promise<boolean> {
    while (isPaused(this.#state)) {
      await new Promise<void>((resolve) => {
        this.#onResume = resolve;
      });
    }
    if (this.#state === 'stopped') throw new Error('stopped');
    const onProgress = (bytes: number) => {
      this.#sendingBytes = Math.min(bytes, request.fileBytes);
    };
    try {
      await putBlob(blobUrl(access) + access.sas, request, { signal: this.#aborter.signal, onProgress });
      return true;
    } catch (error) {
      if (this.#aborter.signal.aborted) throw error;
      logger.warn('a request of an upload failed', error);
      return false;
    } finally {
      this.#sendingBytes = 0;
    }
  }

  async #renew(access: TmpFileAccess): Promise<'renewed' | 'unchanged' | 'refused'> {
    const { sas, blobName } = access;
    try {
      const renewal = await this.#manager.tryRenewTmpAccessFile({ ...this.#request, sas, blobName });
      if (!renewal || renewal.sas === sas) return 'unchanged';
      if (!renewal.sas) return 'refused';
      access.sas = renewal.sas;
      return 'renewed';
    } catch (error) {
      logger.warn("cannot renew an upload's token", error);
      return 'refused';
    }
  }
}
