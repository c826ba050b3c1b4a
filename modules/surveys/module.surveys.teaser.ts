/*
 * Importing this module registers the teaser bloc together with its data initialiser.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocTeaserSurvey, blocTeaserSurveyData } from './blocs/BlocTeaserSurvey.tsx';

registerBloc('teasersurvey', { component: BlocTeaserSurvey, datainit: blocTeaserSurveyData });
