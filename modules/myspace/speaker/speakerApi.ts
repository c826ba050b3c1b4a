/*
 * Gathers the server requests behind the speaker's sessions, documents and tasks. Callers pass the
 * request managers each time, so nothing is kept between calls. Sessions and documents are
 * addressed by person id and task answers by task id. Lists, evaluations and task answers pass
 * through a declared record shape before the components see them.
 */
import { get, path, postRecord, postToFrontApi } from '#app/data/endpoints/endpoints.ts';
import { withShape } from '#app/data/requests/declaredShapes.ts';
import { getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { session } from '#app/data/requests/recordShapes.ts';
import type { DateText, OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { OwnSession } from '#modules/partnerworkspace/shared/InlineSessionItem.tsx';
import { sharedDocument } from '#modules/partnerworkspace/shared/sharedDocument.ts';
import {
  type TaskAnswer,
  taskAnswer,
  taskSelects,
  withTask,
} from '#modules/partnerworkspace/shared/taskRules.ts';
import {
  type SessionEvaluationData,
  sessionEvaluation,
} from '#modules/surveys/shared/summary/surveyStats.ts';

/**
 * Joins a document to the date on which it was read. Its id is not the document's id, and
 * setReadDateSpeakerDocument and getAccess expect the latter.
 */
export interface SpeakerDocumentEntry {
  id: string;
  readDate?: DateText | null;
  /**
   * Can be missing or null, in which case the list item renders nothing.
   */
  document?: {
    id: string;
    title?: string;
    publicationDate?: DateText;
    /** The file. */
    document?: { type?: string } | null;
  } | null;
}

export const speakerSessionsApi = {
  speakerSessionsDataSource: (rm: RequestManagers, personId: string) =>
    getFrontDataSource<OwnSession>(rm.apiv2, path`speakersessions/${personId}`, { record: session }),

  // Sends the record exactly as given, so the caller decides which fields go out;
  // SpeakerSessionEdit strips the related records first.
  updateSession: (rm: RequestManagers, personId: string, sessionId: string, session: OpenRecord) =>
    postRecord<unknown>(rm, path`speakersessions/${personId}/front/${sessionId}`, session),

  sessionEvaluation: (rm: RequestManagers, personId: string, sessionId: string) =>
    get<SessionEvaluationData | null>(
      rm,
      path`speakersessions/${personId}/front/${sessionId}/evaluation`,
    ).then(withShape(sessionEvaluation)),
};

export const speakerDocumentsApi = {
  speakerDocumentsDataSource: (rm: RequestManagers, personId: string) =>
    getFrontDataSource<SpeakerDocumentEntry>(rm.apiv2, path`speakerdocuments/${personId}`, {
      record: sharedDocument,
    }),

  // The path says everything the request needs, hence the empty body.
  setReadDateSpeakerDocument: (rm: RequestManagers, personId: string, documentId: string) =>
    postRecord<unknown>(rm, path`speakerdocuments/${personId}/front/${documentId}/setread`, {}),

  /** Resolves with the file's temporary URL. */
  async getAccess(rm: RequestManagers, personId: string, documentId: string): Promise<string> {
    const url = await postRecord(rm, path`speakerdocuments/${personId}/front/${documentId}/getaccess`, {});
    // An empty or non-text reply becomes a rejection, which lets the caller show its error toast
    // instead of starting a download without a URL.
    if (typeof url !== 'string' || !url) throw new Error(`no access to the document "${documentId}"`);
    return url;
  },
};

/**
 * Fetches a single page from index 0 and asks for no total, so size is a hard limit and the caller
 * cannot tell whether more answers exist. A null response reaches withTask as undefined.
 */
async function queryAnswers(rm: RequestManagers, url: string, size: number, filters?: object) {
  const query = { selects: taskSelects, page: { index: 0, size, returnTotalCount: false }, filters };
  const response = await postToFrontApi<{ data?: TaskAnswer[] } | null>(rm, url, query);
  return withTask(withShape(taskAnswer)(response)?.data);
}

export const speakerTaskAnswersApi = {
  // Loads at most 300 answers; of 301, one would be left out without notice.
  getAllSpeakerTaskAnswers: (rm: RequestManagers) => queryAnswers(rm, 'speakertaskanswer/query', 300),

  // Reuses the list query with a filter on the answer's id and a page of one, then unwraps the
  // result. It resolves with undefined, and does not reject, if nothing matches.
  getSpeakerTaskAnswer: async (rm: RequestManagers, taskId: string, answerId: string) =>
    (await queryAnswers(rm, path`speakertask/${taskId}/answer/query`, 1, { id: { $eq: answerId } }))[0],

  // The patch is wrapped in an entity property, unlike updateSession, which posts its fields at
  // the top level.
  editSpeakerTaskAnswer: (rm: RequestManagers, taskId: string, answerId: string, entity: OpenRecord) =>
    postToFrontApi<unknown>(rm, path`speakertask/${taskId}/answer/${answerId}`, { entity }),
};
