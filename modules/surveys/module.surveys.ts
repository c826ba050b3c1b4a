/*
 * Importing this module registers the inline survey bloc and exposes `surveysActions`.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocSurvey } from './blocs/BlocSurvey.tsx';

export { surveysActions } from './shared/surveysActions.ts';

registerBloc('survey', { component: BlocSurvey });
