/*
 * Draws the gallery without the frame and title of a bloc, from settings built out of the
 * template's properties and the data context.
 */
import { useState } from 'react';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import { createGallerySettings, type PictureGalleryProperties } from './gallerySettings.ts';
import { PictureGalleryBase } from './PictureGalleryBase.tsx';

/** The gallery as an item-template part. */
export function PictureGalleryItem({
  template,
  datacontext,
}: ItemTemplateProps<{ properties: PictureGalleryProperties }>) {
  // Built once, which keeps the gallery's id stable.
  const [settings] = useState(() =>
    createGallerySettings(template?.properties, datacontext?.entity, datacontext?.event?.id),
  );
  return <PictureGalleryBase {...settings} />;
}
