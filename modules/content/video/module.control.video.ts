export { BlocVideo } from './BlocVideo.tsx';
