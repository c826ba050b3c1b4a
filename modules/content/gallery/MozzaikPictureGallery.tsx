/*
 * Lays the tiles out as a mosaic whose sizes are computed in pixels from the available width. A
 * style element applies them by class, scoped to the gallery's id so that two galleries on a page
 * don't resize each other's tiles.
 */
import { AspectRatio } from '#app/components/layout/AspectRatio.tsx';
import { getMosaicLayout, mosaicRatio } from './galleryLayout.ts';
import { type GalleryLayoutProps, PictureGalleryTile } from './PictureGalleryTile.tsx';

/**
 * The rule for the large tile has one more class in its selector, so it overrides the size and
 * keeps the margin.
 */
const sizeRule = ({ width, height }: { width: number; height: number }) =>
  `width: ${width}px; height: ${height}px;`;

/** A grid of tiles whose first one spans two columns and two rows. */
export function MozzaikPictureGallery(props: GalleryLayoutProps) {
  const { id, items, aspectRatio, onItemClicked } = props;
  const scope = `galeryitems-${id}`;
  return (
    <AspectRatio ratio={aspectRatio || mosaicRatio}>
      {(width) => {
        // A limit of undefined makes slice keep every picture. Pictures past the limit can still
        // be reached in the full-screen view, which gets all items.
        const { margin, limit, tile, largeTile } = getMosaicLayout(width, props);
        // Tiles have their margin on the right, and the negative margin makes up for the one after
        // the last column.
        return (
          <div className={`${scope} mosaic`} style={{ marginRight: -margin }}>
            <style>
              {`.${scope} .picturegalleryitem { ${sizeRule(tile)} margin: 0 ${margin}px ${margin}px 0; }
.${scope} .picturegalleryitem.large { ${sizeRule(largeTile)} }`}
            </style>
            {items.slice(0, limit).map((item, index) => (
              <PictureGalleryTile
                // biome-ignore lint/suspicious/noArrayIndexKey: pictures have no ids and are never reordered
                key={index}
                item={item}
                itemIndex={index}
                count={items.length}
                isLarge={index === 0}
                className={index === 0 ? 'large' : undefined}
                onItemClicked={onItemClicked}
              />
            ))}
          </div>
        );
      }}
    </AspectRatio>
  );
}
