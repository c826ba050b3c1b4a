import './Carousel.css';
import type { EmblaCarouselType, EmblaOptionsType } from 'embla-carousel';
import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';

/** As organisers' templates write them. */
export interface CarouselSettings {
  dots?: boolean;
  /** After the last slide comes the first one. */
  infinite?: boolean;
  /** Of a move, in milliseconds. */
  speed?: number;
  slidesToShow?: number;
  slidesToScroll?: number;
}

interface CarouselProps {
  settings?: CarouselSettings | undefined;
  /** The classes of the arrows' icons, without "-left" and "-right". */
  arrowIcon?: string | undefined;
  /** The slides. */
  children: ReactNode[];
}

interface Position {
  page: number;
  pages: number;
  hasPrevious: boolean;
  hasNext: boolean;
}

const readPosition = (carousel: EmblaCarouselType): Position => ({
  page: carousel.selectedScrollSnap(),
  pages: carousel.scrollSnapList().length,
  hasPrevious: carousel.canScrollPrev(),
  hasNext: carousel.canScrollNext(),
});

/** Makes the row slide. The code for it comes on demand; until it is there, the row scrolls like any other. */
function useSliding({ infinite = true, speed = 500, slidesToScroll = 1 }: CarouselSettings, slides: number) {
  const row = useRef<HTMLDivElement>(null);
  const [carousel, setCarousel] = useState<EmblaCarouselType>();
  const [position, setPosition] = useState<Position>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: other slides need another carousel
  useEffect(() => {
    let made: EmblaCarouselType | undefined;
    let isGone = false;
    const make = async () => {
      const { default: createCarousel } = await import('embla-carousel');
      if (isGone || !row.current) return;
      const options: EmblaOptionsType = {
        align: 'start',
        loop: infinite,
        slidesToScroll,
        // The library counts in steps of its own; these last about as long.
        duration: speed / 20,
      };
      made = createCarousel(row.current, options);
      const update = (changed: EmblaCarouselType) => setPosition(readPosition(changed));
      made.on('select', update).on('reInit', update);
      update(made);
      setCarousel(made);
    };
    make().catch((error: unknown) => getLogger('UI').warn('a carousel only scrolls', error));
    return () => {
      isGone = true;
      made?.destroy();
    };
  }, [infinite, speed, slidesToScroll, slides]);
  return { row, carousel, position };
}

const prefersStillness = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** A row of slides that moves by fingers, arrows and the keyboard's focus. */
export function Carousel({ settings = {}, arrowIcon = 'velmar-chevron', children }: CarouselProps) {
  const { translate } = useI18nResource();
  const { row, carousel, position } = useSliding(settings, children.length);
  const arrow = (direction: 'left' | 'right', text: string, isThere: boolean, move: () => void) => (
    <button
      type="button"
      className={classNames('iconbtn', `carousel-${direction}`, `${arrowIcon}-${direction}`)}
      aria-label={translate(text)}
      disabled={!isThere}
      onClick={move}
    />
  );
  const pages = Array.from({ length: position?.pages ?? 0 }, (_, page) => page);
  return (
    <div className="carousel-frame">
      <div
        ref={row}
        className={classNames('carousel-row', carousel && 'sliding')}
        style={{ '--slides': settings.slidesToShow ?? 1 } as CSSProperties}
      >
        <div className="carousel-track">{children}</div>
      </div>
      {carousel && position && pages.length > 1 && (
        <div className="carousel-controls">
          {arrow('left', 'actions.previous', position.hasPrevious, () =>
            carousel.scrollPrev(prefersStillness()),
          )}
          {settings.dots &&
            pages.map((page) => (
              <button
                key={page}
                type="button"
                className="iconbtn carousel-dot"
                aria-label={`${page + 1} / ${pages.length}`}
                aria-current={page === position.page}
                onClick={() => carousel.scrollTo(page, prefersStillness())}
              />
            ))}
          {arrow('right', 'actions.next', position.hasNext, () => carousel.scrollNext(prefersStillness()))}
        </div>
      )}
    </div>
  );
}
