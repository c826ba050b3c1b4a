export { BlocAddAppToHomeScreen } from './BlocAddAppToHomeScreen.tsx';
