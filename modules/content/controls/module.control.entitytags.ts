export { BlocEntityTags } from './BlocEntityTags.tsx';
