export { BlocLinksToolbar } from './BlocLinksToolbar.tsx';
