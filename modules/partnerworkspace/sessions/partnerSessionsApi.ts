/*
 * Gathers the requests under an exhibitor's `partnersessions` path: querying the sessions, posting
 * changes to one of them and reading its evaluation.
 */
import { get, path, postRecord } from '#app/data/endpoints/endpoints.ts';
import { withShape } from '#app/data/requests/declaredShapes.ts';
import { getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { session as record } from '#app/data/requests/recordShapes.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import {
  type SessionEvaluationData,
  sessionEvaluation,
} from '#modules/surveys/shared/summary/surveyStats.ts';
import type { OwnSession } from '../shared/InlineSessionItem.tsx';

export const partnerSessionsApi = {
  exhibitorSessionsDataSource: (rm: RequestManagers, exhibitorId: string) =>
    getFrontDataSource<OwnSession>(rm.apiv2, path`partnersessions/${exhibitorId}`, { record }),

  // Posts `values` as given, so the caller must already have reduced the relations to lists of
  // ids, as `sessionUpdate` does.
  updateSession: (rm: RequestManagers, exhibitorId: string, sessionId: string, values: OpenRecord) =>
    postRecord<unknown>(rm, path`partnersessions/${exhibitorId}/front/${sessionId}`, values),

  // The answer may be null, so callers have to handle a session without evaluation data.
  sessionEvaluation: (rm: RequestManagers, exhibitorId: string, sessionId: string) =>
    get<SessionEvaluationData | null>(
      rm,
      path`partnersessions/${exhibitorId}/front/${sessionId}/evaluation`,
    ).then(withShape(sessionEvaluation)),
};
