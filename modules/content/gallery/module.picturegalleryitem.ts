/*
 * Importing this module registers the gallery as the part picturegallery.
 */
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { PictureGalleryItem } from './PictureGalleryItem.tsx';

registerItemTemplatePart('picturegallery', PictureGalleryItem);
