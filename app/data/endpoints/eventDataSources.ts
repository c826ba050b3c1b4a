/*
 * Binds each collection's entity path to the shape of its records. The result is a function that
 * takes the request managers and options and creates the data source. The shape is spread in after
 * the options, so a caller's own `record` cannot replace it.
 */
import { label, recordOf, type Shape, template } from '#app/data/requests/declaredShapes.ts';
import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import { account, exhibitor, person, theme } from '#app/data/requests/recordShapes.ts';
import type { EventTheme, Exhibitor, ExhibitorAccount, Speaker } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';

/** Data sources for the event's collections that have no endpoints of their own. */

const dataSourceOf =
  <T>(entity: string, record: Shape) =>
  (rm: RequestManagers, options?: FrontDataSourceOptions) =>
    getFrontDataSource<T>(rm.apiv2, entity, { ...options, record });

/**
 * The second entry applies the template shape to four fields, and the title is read as a label.
 */
const survey = recordOf(
  [label, 'title'],
  [template, 'template formTemplate configuration surveyEndTemplate'],
);

export const eventthemesDataSource = dataSourceOf<EventTheme>('eventtheme', theme);
export const surveysDataSource = dataSourceOf<SurveyDefinition>('survey', survey);
/**
 * Speakers have no shape of their own and are read as people.
 */
export const speakersDataSource = dataSourceOf<Speaker>('speaker', person);
export const exhibitorsDataSource = dataSourceOf<Exhibitor>('exhibitor', exhibitor);
export const exhibitorAccountsDataSource = dataSourceOf<ExhibitorAccount>('exhibitor/account', account);
