import { guid } from '#app/helpers/utils.ts';
import type { CarouselSettings } from '#app/pages/items/Carousel.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import type { CmsVideoSettings } from '../video/videoSource.ts';

export interface PictureRecord {
  thumbnail?: string | undefined;
  /** For the large tile of the mosaic. */
  thumbnailLarge?: string | undefined;
  /** For the full-screen view. */
  picture?: string | undefined;
  title?: LanguageBag;
  description?: LanguageBag;
  video?: CmsVideoSettings;
}

/** A text is the URL of the picture, at every size. */
export type GalleryPicture = string | PictureRecord;

export const asRecord = (item: GalleryPicture): PictureRecord =>
  typeof item === 'string' ? { picture: item } : item;

/** Sizes are in pixels. */
interface GalleryOptions {
  itemColumns?: number;
  itemMargin?: number;
  /** The wished tile width of the "thumbcarousel". */
  itemWidth?: number;
  maxItems?: number;
  showPager?: boolean;
  disableFullScreenView?: boolean;
  sliderSettings?: CarouselSettings;
}

/** What organisers configure, on the bloc and on the item-template part alike. */
export interface PictureGalleryProperties extends GalleryOptions {
  display?: string;
  pictures?: GalleryPicture[];
  /** Picture fields of the page's entity, shown instead of `pictures`. */
  entityFields?: string[];
  /** Width over height. */
  ratio?: number;
}

export interface PictureGallerySettings extends GalleryOptions {
  id: string;
  display: 'carousel' | 'thumbcarousel' | 'mozzaik';
  items: GalleryPicture[];
  aspectRatio: number | undefined;
  /** The class that scopes the event's theme: the full-screen view is rendered outside the app's root. */
  themeId: string;
  contentClassName?: string;
}

interface PictureField {
  url?: string;
  thumbUrl?: string;
  thumbLargeUrl?: string;
}

/** The pictures in the entity's fields; undefined if none of them has a value. */
export function getEntityItems(
  fields: readonly string[] | undefined,
  entity: OpenRecord | null | undefined,
): GalleryPicture[] | undefined {
  const items = (fields ?? [])
    .map((name) => entity?.[name] as PictureField | null | undefined)
    .filter((file) => file != null)
    .map(({ url, thumbUrl, thumbLargeUrl }) => ({
      thumbnail: thumbUrl || url,
      thumbnailLarge: thumbLargeUrl || thumbUrl || url,
      picture: url,
    }))
    .filter(({ thumbnail }) => thumbnail);
  return items.length > 0 ? items : undefined;
}

export function createGallerySettings(
  properties: PictureGalleryProperties | null | undefined,
  entity: OpenRecord | null | undefined,
  eventId: string | null | undefined,
): PictureGallerySettings {
  const { display, pictures, entityFields, ratio, ...options } = properties ?? {};
  return {
    ...options,
    id: guid(),
    display: display === 'carousel' || display === 'thumbcarousel' ? display : 'mozzaik',
    items: (entityFields && entity ? getEntityItems(entityFields, entity) : pictures) ?? [],
    aspectRatio: ratio,
    themeId: eventId ? `event-${eventId}` : '',
  };
}
