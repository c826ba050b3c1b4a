export { BlocPictureGallery } from './BlocPictureGallery.tsx';
