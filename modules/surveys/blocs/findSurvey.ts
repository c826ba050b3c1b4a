import { surveysDataSource } from '#app/data/endpoints/eventDataSources.ts';
import { getSessionSurvey } from '#app/data/storage/surveyAnswersDb.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { PageEntityContext } from '#app/types/pages.ts';
import type { Session } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';

/** How the two blocs find their survey. They read the same settings differently, and templates rely on that. */

export interface SurveySettings {
  /** The survey's `id` or its `surveyId`. */
  surveyId?: string;
  /** Without a `surveyId`, selects the default survey of this scope. */
  scope?: string;
}

export interface SurveyTarget {
  survey?: SurveyDefinition | undefined;
  /** The kind and the id of what the answer is about. */
  scope?: string | undefined;
  scopeid?: string | undefined;
}

export const defaultSurvey = (data: EventRepository, scope: string): SurveyDefinition | undefined =>
  data.surveys.findOne({ scope, isDefault: true });

/** Only sessions have time slots, so the page of another kind of entity has no survey of its own. */
const entityOf = ({ entityKind, entity }: PageEntityContext) =>
  entityKind && entity ? (entity as Session) : undefined;

export function inlineTarget(
  data: EventRepository,
  { surveyId, scope }: SurveySettings,
  context: PageEntityContext,
): SurveyTarget {
  const entity = entityOf(context);
  const subject = { scope, scopeid: entity?.id };
  if (surveyId) {
    const isWanted = (id: string | undefined) => sameId(id, surveyId);
    const survey = data.surveys.data.find((local) => isWanted(local.id) || isWanted(local.surveyId));
    return survey?.allowOffline ? { ...subject, survey } : subject;
  }
  return {
    ...subject,
    survey: scope ? defaultSurvey(data, scope) : entity && getSessionSurvey(data, entity),
  };
}

export function teaserTarget(
  data: EventRepository,
  { surveyId, scope }: SurveySettings,
  context: PageEntityContext,
): SurveyTarget {
  if (surveyId)
    return {
      survey: data.surveys.data.find((local) =>
        [local.id, local.surveyId].some((id) => sameId(id, surveyId)),
      ),
    };
  if (scope) return { survey: defaultSurvey(data, scope), scope };
  const entity = entityOf(context);
  return {
    survey: entity && getSessionSurvey(data, entity),
    scope: context.entityKind ?? undefined,
    scopeid: entity?.id,
  };
}

export async function fetchSurvey(
  rm: RequestManagers,
  surveyId: string,
): Promise<SurveyDefinition | undefined> {
  const or = ['id', 'surveyId'].map((name) => ({ name, op: 'eq', val: surveyId }));
  const [survey] = await surveysDataSource(rm).query({ expression: { or } });
  if (!survey) getLogger('Data').warn(`survey not found for ${surveyId}`);
  return survey;
}
