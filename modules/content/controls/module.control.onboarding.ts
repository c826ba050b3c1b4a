export { BlocOnBoarding } from './BlocOnBoarding.tsx';
