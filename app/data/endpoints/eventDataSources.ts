import { type FrontDataSourceOptions, getFrontDataSource } from '#app/data/requests/frontDataSource.ts';
import type { EventTheme, Exhibitor, ExhibitorAccount, Speaker } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';

/** Data sources for the event's collections that have no endpoints of their own. */

const dataSourceOf =
  <T>(entity: string) =>
  (rm: RequestManagers, options?: FrontDataSourceOptions) =>
    getFrontDataSource<T>(rm.apiv2, entity, options);

export const eventthemesDataSource = dataSourceOf<EventTheme>('eventtheme');
export const surveysDataSource = dataSourceOf<SurveyDefinition>('survey');
export const speakersDataSource = dataSourceOf<Speaker>('speaker');
export const exhibitorsDataSource = dataSourceOf<Exhibitor>('exhibitor');
export const exhibitorAccountsDataSource = dataSourceOf<ExhibitorAccount>('exhibitor/account');
