/*
 * Shows a gallery as a page bloc. The bloc's properties, the page's entity and the event id become
 * settings once, which PictureGalleryBase then draws inside the bloc's frame and under its title.
 */
import { useState } from 'react';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import { createGallerySettings, type PictureGalleryProperties } from './gallerySettings.ts';
import { PictureGalleryBase } from './PictureGalleryBase.tsx';

export function BlocPictureGallery(props: BlocContentProps<PictureGalleryProperties>) {
  const { template, datacontext, event } = props;
  // The initializer runs on mount alone, so the id from guid() stays the same across renders.
  const [settings] = useState(() =>
    createGallerySettings(template.properties, datacontext.entity, event.eventid),
  );
  // Without pictures, the title is left out as well.
  if (settings.items.length === 0) return <div className="empty" />;
  return (
    <DynamicBloc {...props} className="picturegallery">
      <BlocTitle {...props} />
      <PictureGalleryBase {...settings} contentClassName="bloc-content" />
    </DynamicBloc>
  );
}
