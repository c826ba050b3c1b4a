/*
 * Importing this module registers the "myspace" content's component; it also exports two views.
 */
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { MySpaceBloc } from './page/MySpaceBloc.tsx';

export { OnBoarding } from '#modules/networking/shared/onboarding/OnBoarding.tsx';
export { MePage } from './page/MePage.tsx';

registerBloc('myspace', { component: MySpaceBloc });
