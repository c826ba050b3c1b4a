export { BlocPlugin } from './BlocPlugin.tsx';
