/*
 * Checks the pixel arithmetic of both layouts and where the pictures come from. The layout cases
 * list only the fields they are about, since toMatchObject ignores the others.
 */
import { expect, it } from 'vitest';
import { getMosaicLayout, getThumbLayout } from './galleryLayout.ts';
import { createGallerySettings } from './gallerySettings.ts';

// The defaults are 3 columns and a margin of 4: floor((600 - 12) / 3) = 196 wide, and the large
// tile is 2 × 196 + 4 = 396.
it.each([
  [{}, { limit: 6, tile: { width: 196, height: 106 }, largeTile: { width: 396, height: 215 } }],
  [{ maxItems: 0 }, { limit: 6 }],
  [{ itemColumns: 4 }, { limit: undefined, tile: { width: 146 } }],
  [
    { itemColumns: 4, maxItems: 9, itemMargin: 10 },
    { limit: 9, tile: { width: 140 } },
  ],
])('lays out a mosaic of 600 pixels with %j', (settings, layout) => {
  expect(getMosaicLayout(600, settings)).toMatchObject(layout);
});

// A tile asks for 270 + 2 × 2 = 274 pixels, yet 200 pixels still get one slide.
it.each([
  [600, 5, { slides: 2, tileHeight: 148 }],
  [600, 1, { slides: 1, tileHeight: 298 }],
  [200, 5, { slides: 1, tileHeight: 98 }],
])('fits thumbnails into %i pixels, out of %i', (width, count, layout) => {
  expect(getThumbLayout(width, 2, count, {})).toMatchObject(layout);
});

// An entity without the fields gives no pictures at all, and the order is that of entityFields.
it.each([
  [null, ['own.jpg']],
  [{ other: { url: 'x' } }, []],
  [
    { b: { url: 'b', thumbUrl: 'b-small' }, a: { url: 'a' } },
    [
      { thumbnail: 'a', thumbnailLarge: 'a', picture: 'a' },
      { thumbnail: 'b-small', thumbnailLarge: 'b-small', picture: 'b' },
    ],
  ],
])('prefers the picture fields of the entity %j to its own pictures', (entity, items) => {
  const properties = { pictures: ['own.jpg'], entityFields: ['a', 'b'] };
  expect(createGallerySettings(properties, entity, 'e1').items).toEqual(items);
});
