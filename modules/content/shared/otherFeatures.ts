import { networkingTeasersModule, surveysModule } from '#app/pages/loading/moduleLoader.ts';
import type { FeatureExports } from '#app/types/pages.ts';

/** What the content needs from other features. They import the content, so it loads them on demand. */

type SurveysExports = typeof import('#modules/surveys/shared/surveysActions.ts');
type NetworkingExports = typeof import('#modules/networking/shared/networkingActions.ts');

const typed = <Exports>(load: () => Promise<FeatureExports>) =>
  load as () => Promise<unknown> as () => Promise<Exports>;

export const loadSurveys = typed<SurveysExports>(surveysModule);
export const loadNetworking = typed<NetworkingExports>(networkingTeasersModule);
