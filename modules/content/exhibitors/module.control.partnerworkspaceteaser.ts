export { BlocTeaserPartnerWorkspace } from './BlocTeaserPartnerWorkspace.tsx';
