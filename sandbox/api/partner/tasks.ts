/** The tasks that the organisers give to an exhibitor. Any member of the workspace may answer them. */

import { type EntityQuery, runEntityQuery } from '../../query.ts';
import type { ApiCall, FeatureRoutes } from '../../routes.ts';
import { completedAnswer, found } from '../contributions.ts';
import { queryHandler } from '../views.ts';
import { ofExhibitor } from './records.ts';

/** Named after the entity of the answer's form, so that its uploaded files can be read back. */
const answers = 'exhibitortask';

const answersOf = (call: ApiCall) =>
  ofExhibitor(call, answers).map((answer) => ({
    ...answer,
    task: call.event.get('partnertask', String(answer.taskId)),
  }));

const answerOf = (call: ApiCall) =>
  found(
    answersOf(call).find(({ id, task }) => id === call.params.answerId && task?.id === call.params.taskId),
    'task',
  );

export const routes: FeatureRoutes = {
  front: {
    'POST :eventId/partner/:exhibitorId/taskanswer/query': queryHandler(answersOf),
    'POST :eventId/partner/:exhibitorId/taskanswer/count': (call) => queryHandler(answersOf)(call).totalCount,
    'POST :eventId/partner/:exhibitorId/task/:taskId/answer/:answerId': (call) =>
      runEntityQuery([answerOf(call)], call.body as EntityQuery | null).data[0],
    'POST :eventId/partner/:exhibitorId/task/:taskId/answer/:answerId/edit': (call) => {
      call.event.put(answers, completedAnswer(call, answerOf(call)));
    },
  },
};
