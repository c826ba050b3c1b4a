/*
 * Reads the documents shared with an exhibitor and records that one of them was opened. Both
 * requests go below `partnerdocuments` and the exhibitor's id: the list through a front data
 * source that is given the `sharedDocument` record, the read mark as a post with an empty body.
 */
import { path, postRecord } from '#app/data/endpoints/endpoints.ts';
import { getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { FileFieldValue } from '#app/forms/files/fileInputTypes.ts';
import type { DateText } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { sharedDocument } from '../shared/sharedDocument.ts';

export interface ExhibitorDocument {
  document: {
    id: string;
    title?: string;
    publicationDate?: DateText;
    /** The file. */
    document?: FileFieldValue | null;
  };
  /** Since when the document is shared. */
  startDate?: DateText | null;
  /** When a member of the team first opened it. */
  readDate?: DateText | number | null | undefined;
}

export const partnerDocumentsApi = {
  exhibitorDocumentsDataSource: (rm: RequestManagers, exhibitorId: string) =>
    getFrontDataSource<ExhibitorDocument>(rm.apiv2, path`partnerdocuments/${exhibitorId}`, {
      record: sharedDocument,
    }),

  // `documentId` is the id of the inner `document`; the entry around it declares none.
  setReadDateExhibitorDocument: (rm: RequestManagers, exhibitorId: string, documentId: string) =>
    postRecord<unknown>(rm, path`partnerdocuments/${exhibitorId}/front/${documentId}/setread`, {}),
};
