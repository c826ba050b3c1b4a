/*
 * Groups the requests for an exhibitor's task answers: list, count, read and edit. Both reads send
 * the same `selects` and pass through the same declared shape, so a list entry and a single answer
 * can be typed alike.
 */
import { path, postToFrontApi } from '#app/data/endpoints/endpoints.ts';
import { withShape } from '#app/data/requests/declaredShapes.ts';
import type { QueryExpression } from '#app/types/filters.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { taskSelects as selects, type TaskAnswer, taskAnswer } from '../shared/taskRules.ts';

interface TaskQuery {
  filters: QueryExpression | null;
}

/**
 * The `path` tag encodes each id, so a task id such as `t/a` becomes `t%2Fa` and stays one
 * segment.
 */
const answerPath = (exhibitorId: string, taskId: string, answerId: string) =>
  path`partner/${exhibitorId}/task/${taskId}/answer/${answerId}`;

export const exhibitorTaskAnswerApi = {
  getAllExhibitorTaskAnswers: (rm: RequestManagers, exhibitorId: string, { filters }: TaskQuery) =>
    postToFrontApi<{ data?: TaskAnswer[] } | null>(rm, path`partner/${exhibitorId}/taskanswer/query`, {
      filters,
      selects,
    }).then(withShape(taskAnswer)),

  // Sends only the filters and expects a bare number, so it needs neither `selects` nor a shape.
  getAllExhibitorTaskAnswersCount: (rm: RequestManagers, exhibitorId: string, query: TaskQuery) =>
    postToFrontApi<number>(rm, path`partner/${exhibitorId}/taskanswer/count`, query),

  getExhibitorTaskAnswer: (rm: RequestManagers, exhibitorId: string, taskId: string, answerId: string) =>
    postToFrontApi<TaskAnswer | null>(rm, answerPath(exhibitorId, taskId, answerId), { selects }).then(
      withShape(taskAnswer),
    ),

  // `entity` holds just the fields to change. The suffix is added to a path that is already
  // encoded, so it must not go through `path` again.
  editExhibitorTaskAnswer: (
    rm: RequestManagers,
    exhibitorId: string,
    taskId: string,
    answerId: string,
    entity: OpenRecord,
  ) => postToFrontApi<unknown>(rm, `${answerPath(exhibitorId, taskId, answerId)}/edit`, { entity }),
};
