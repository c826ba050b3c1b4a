/*
 * Draws one picture as a background image, with a play icon if it has a video and its title if it
 * has one. With a click handler the tile is a button that reports its index, and without one a
 * plain div.
 */
import type { CSSProperties, MouseEvent } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { cssUrl } from '#app/helpers/urls/urls.ts';
import { hasVideo } from '../video/videoSource.ts';
import { asRecord, type GalleryPicture, type PictureGallerySettings } from './gallerySettings.ts';

export interface GalleryLayoutProps extends PictureGallerySettings {
  /** Undefined when the full-screen view is disabled. */
  onItemClicked: ((index: number) => void) | undefined;
}

interface PictureGalleryTileProps extends Pick<GalleryLayoutProps, 'onItemClicked'> {
  item: GalleryPicture;
  /**
   * The index among all items, since the full-screen view opens at it.
   */
  itemIndex: number;
  /** The number of pictures in the gallery. */
  count: number;
  isLarge?: boolean;
  className?: string | undefined;
  style?: CSSProperties | undefined;
}

export function PictureGalleryTile(props: PictureGalleryTileProps) {
  const { itemIndex, count, isLarge, onItemClicked } = props;
  const { translate, i18n } = useI18nResource();
  const { thumbnailLarge, thumbnail, picture, title, video } = asRecord(props.item);
  // Missing sizes fall through to the next: a large tile tries thumbnailLarge first, and each tile
  // ends at picture, so a plain URL works for any tile.
  const url = (isLarge && thumbnailLarge) || thumbnail || picture;
  const className = classNames('picturegalleryitem', props.className, onItemClicked && 'clickable');
  // The picture comes after the layout's style, so a background image set there cannot replace it.
  const style = { ...props.style, backgroundImage: url && cssUrl(url) };
  const content = (
    <>
      {hasVideo(video, i18n.currentLanguageCode) && (
        <span className="player">
          <i className="velmar-player-play" />
        </span>
      )}
      {title && <DynLabel className="title-layer" i18n={title} />}
    </>
  );
  if (!onItemClicked) {
    return (
      <div className={className} style={style}>
        {content}
      </div>
    );
  }
  const open = (event: MouseEvent) => {
    claimClick(event);
    onItemClicked(itemIndex);
  };
  // The title names the button if there is one. Otherwise its position does, counted from 1: index
  // 2 of 5 pictures becomes position 3 of 5.
  const label = title ? undefined : translate('gallery.position', { position: itemIndex + 1, count });
  return (
    <button type="button" className={className} style={style} aria-label={label} onClick={open}>
      {content}
    </button>
  );
}
