import type { PictureGallerySettings } from './gallerySettings.ts';

/** The measurements of the gallery's layouts, in pixels. */

export const mosaicRatio = 480 / 260;

export function getMosaicLayout(
  width: number,
  {
    itemColumns,
    itemMargin,
    maxItems,
  }: Pick<PictureGallerySettings, 'itemColumns' | 'itemMargin' | 'maxItems'>,
) {
  const columns = itemColumns || 3;
  const margin = itemMargin || 4;
  const tileWidth = Math.floor((width - columns * margin) / columns);
  const tileHeight = Math.floor(tileWidth / mosaicRatio);
  const tile = { width: tileWidth, height: tileHeight };
  return {
    margin,
    limit: maxItems || (itemColumns ? undefined : 6),
    tile,
    // One pixel short of two rows, so that the third row floats under it rather than beside it.
    largeTile: columns === 1 ? tile : { width: 2 * tileWidth + margin, height: 2 * tileHeight + margin - 1 },
  };
}

export function getThumbLayout(
  width: number,
  ratio: number,
  count: number,
  { itemWidth, itemMargin }: Pick<PictureGallerySettings, 'itemWidth' | 'itemMargin'>,
) {
  const margin = itemMargin || 2;
  const fitting = Math.floor(width / ((itemWidth || 270) + 2 * margin));
  const slides = Math.max(1, Math.min(fitting, count));
  return { slides, margin, tileHeight: Math.floor((width / slides - 2 * margin) / ratio) };
}
