/*
 * Lays the tiles out in a sliding carousel, in one of two modes. AspectRatio supplies a width and
 * height, measure turns them into carousel settings and a tile style, and each picture gets a tile
 * with that style.
 */
import type { CSSProperties } from 'react';
import { AspectRatio } from '#app/components/layout/AspectRatio.tsx';
import { Carousel, type CarouselSettings } from '#app/pages/items/Carousel.tsx';
import { getThumbLayout } from './galleryLayout.ts';
import { type GalleryLayoutProps, PictureGalleryTile } from './PictureGalleryTile.tsx';

interface CarouselPictureGalleryProps extends GalleryLayoutProps {
  /** The ratio shapes each tile, and as many tiles show as fit. Otherwise it shapes the whole carousel. */
  applyRationOnItem: boolean;
}

export function CarouselPictureGallery(props: CarouselPictureGalleryProps) {
  const { items, applyRationOnItem, sliderSettings, showPager = false, onItemClicked } = props;
  // A ratio of 0 falls back as well, so getThumbLayout never divides by it.
  const ratio = props.aspectRatio || 1.777;

  function measure(width: number, height: number): [CarouselSettings, tile: CSSProperties] {
    // The tile fills the whole height here, and the number of slides is left to sliderSettings and
    // the carousel's defaults.
    if (!applyRationOnItem) return [{ dots: showPager }, { height }];
    // With 600 pixels, a ratio of 2 and 5 pictures, floor(600 / 274) = 2 slides fit, each
    // floor((300 - 4) / 2) = 148 pixels high.
    const { slides, margin, tileHeight } = getThumbLayout(width, ratio, items.length, props);
    // Moves on by a full view at a time, and shows dots only if some pictures don't fit.
    return [
      { slidesToShow: slides, slidesToScroll: slides, dots: showPager && slides < items.length },
      { width: `calc(100% - ${Math.floor(2 * margin)}px)`, height: tileHeight, margin },
    ];
  }

  return (
    <AspectRatio className="picturegallerycarousel" ratio={ratio}>
      {(width, height) => {
        const [settings, style] = measure(width, height);
        // The measured settings are spread last, so they win over sliderSettings, for instance on
        // dots.
        return (
          <Carousel settings={{ ...sliderSettings, ...settings }} arrowIcon="velmar-chevronsmall">
            {items.map((item, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: pictures have no ids and are never reordered
              <div key={index}>
                <PictureGalleryTile
                  item={item}
                  itemIndex={index}
                  count={items.length}
                  style={style}
                  onItemClicked={onItemClicked}
                />
              </div>
            ))}
          </Carousel>
        );
      }}
    </AspectRatio>
  );
}
