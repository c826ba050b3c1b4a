export interface TmpFileRequest {
  /** The field's key. */
  field: string;
  /** The entity kind's name. */
  entity: string | undefined;
  /** The file's media type. */
  type: string;
  name: string;
}

export interface TmpFileRenewal extends TmpFileRequest {
  sas: string;
  blobName: string;
}

/** A temporary upload slot in blob storage. */
export interface TmpFileAccess {
  /** The storage account's URL, ending with "/". */
  url: string;
  /** The access token: a query string that starts with "?". */
  sas: string;
  container: string;
  blobName: string;
}

/** A stored file, as the server returns it. Right after an upload a field holds the blob's name instead. */
export interface FileFieldValue {
  name?: string;
  url?: string;
  type?: string;
}

/** The file service that a form passes to its file fields. */
export interface IFileInputManager {
  createTmpFile(request: TmpFileRequest): Promise<TmpFileAccess>;
  renewTmpAccessFile(request: TmpFileRenewal): Promise<TmpFileAccess>;
  /** Null while the current token is still valid. */
  tryRenewTmpAccessFile(request: TmpFileRenewal): Promise<Partial<TmpFileAccess> | null>;
  getFileAccess(
    entityName: string,
    fieldKey: string,
    entityId: string,
  ): Promise<{ url: string; sas: string }>;
}
