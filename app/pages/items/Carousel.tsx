import './Carousel.css';
import type { EmblaCarouselType, EmblaOptionsType } from 'embla-carousel';
import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { prefersReducedMotion } from '#app/components/motion/prefersReducedMotion.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';

/** The `sliderSettings` of organisers' templates. */
export interface CarouselSettings {
  dots?: boolean;
  /** Loops from the last slide to the first. */
  infinite?: boolean;
  /** Duration of a slide transition, in milliseconds. */
  speed?: number;
  slidesToShow?: number;
  slidesToScroll?: number;
  /** False hides the previous and next buttons. */
  arrows?: boolean;
  autoplay?: boolean;
  /** Milliseconds between two automatic moves. */
  autoplaySpeed?: number;
  pauseOnHover?: boolean;
  initialSlide?: number;
  /** Centres the current slides instead of aligning them with the start of the row. */
  centerMode?: boolean;
  /** How much of the neighbours shows on either side of the centred slides, such as "50px". */
  centerPadding?: string;
  /** Slides keep their own widths. */
  variableWidth?: boolean;
  /** False keeps a mouse from moving the slides. */
  draggable?: boolean;
  /** The same for a finger. */
  swipe?: boolean;
  /** What differs in windows up to a width in pixels. "unslick" shows all slides, one below the other. */
  responsive?: { breakpoint: number; settings: CarouselSettings | 'unslick' }[];
}

/** Lays the settings of the narrowest breakpoint that applies over the others. */
export function settingsAt(width: number, { responsive = [], ...settings }: CarouselSettings) {
  const [narrowest] = responsive
    .filter(({ breakpoint }) => width <= breakpoint)
    .sort((a, b) => a.breakpoint - b.breakpoint);
  return narrowest?.settings === 'unslick' ? null : { ...settings, ...narrowest?.settings };
}

interface CarouselProps {
  settings?: CarouselSettings | undefined;
  /** The classes of the arrows' icons, without "-left" and "-right". */
  arrowIcon?: string | undefined;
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

/** Lazy-loads the carousel library. Until it has loaded, the row scrolls natively. */
function useCarousel(settings: CarouselSettings, slides: number) {
  const { infinite = true, speed = 500, slidesToScroll = 1, initialSlide = 0, centerMode } = settings;
  const { draggable = true, swipe = true } = settings;
  const row = useRef<HTMLDivElement>(null);
  const [carousel, setCarousel] = useState<EmblaCarouselType>();
  const [position, setPosition] = useState<Position>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the carousel is recreated when the slide count changes
  useEffect(() => {
    let instance: EmblaCarouselType | undefined;
    let isCancelled = false;
    const init = async () => {
      const { default: createCarousel } = await import('embla-carousel');
      if (isCancelled || !row.current) return;
      const options: EmblaOptionsType = {
        align: centerMode ? 'center' : 'start',
        startIndex: Math.floor(initialSlide / slidesToScroll),
        loop: infinite,
        slidesToScroll,
        // The library's duration is not in milliseconds: one unit is about 20 ms.
        duration: speed / 20,
        watchDrag: (_carousel, { type }) => (type.startsWith('touch') ? swipe : draggable),
      };
      // Before the slides move, which the row would undo by snapping to the first one.
      row.current.classList.add('sliding');
      row.current.scrollLeft = 0;
      instance = createCarousel(row.current, options);
      const update = (changed: EmblaCarouselType) => setPosition(readPosition(changed));
      instance.on('select', update).on('reInit', update);
      update(instance);
      setCarousel(instance);
    };
    init().catch((error: unknown) => getLogger('UI').warn('a carousel only scrolls', error));
    return () => {
      isCancelled = true;
      instance?.destroy();
    };
  }, [infinite, speed, slidesToScroll, initialSlide, centerMode, draggable, swipe, slides]);
  return { row, carousel, position };
}

/** Autoplay pauses while the carousel is hovered, dragged or focused, and is off with reduced motion. */
function useAutoplay(carousel: EmblaCarouselType | undefined, settings: CarouselSettings) {
  const { autoplay, autoplaySpeed = 3000, pauseOnHover = true } = settings;
  useEffect(() => {
    if (!carousel || !autoplay || prefersReducedMotion()) return undefined;
    // Touch screens keep :hover on whatever was tapped last.
    const inUse = matchMedia('(hover: hover)').matches
      ? `${pauseOnHover ? ':hover, ' : ''}:focus-within`
      : ':active, :has(:focus-visible)';
    const timer = setInterval(() => {
      if (!document.hidden && !carousel.rootNode().parentElement?.matches(inUse)) carousel.scrollNext();
    }, autoplaySpeed);
    return () => clearInterval(timer);
  }, [carousel, autoplay, autoplaySpeed, pauseOnHover]);
}

/** A row of slides, moved by swiping, by the arrow buttons or by keyboard focus. Its parent renders it on a resize. */
export function Carousel({ settings = {}, ...props }: CarouselProps) {
  const current = settingsAt(window.innerWidth, settings);
  return current ? <Slides {...props} settings={current} /> : <div>{props.children}</div>;
}

function Slides({
  settings,
  arrowIcon = 'velmar-chevron',
  children,
}: CarouselProps & { settings: CarouselSettings }) {
  const { translate } = useI18nResource();
  const { row, carousel, position } = useCarousel(settings, children.length);
  useAutoplay(carousel, settings);
  const arrow = (direction: 'left' | 'right', text: string, isEnabled: boolean, move: () => void) => (
    <button
      type="button"
      className={classNames('iconbtn', `carousel-${direction}`, `${arrowIcon}-${direction}`)}
      aria-label={translate(text)}
      disabled={!isEnabled}
      onClick={move}
    />
  );
  const { slidesToShow = 1, centerMode, centerPadding } = settings;
  const style = {
    '--slides': slidesToShow,
    ...(centerMode && centerPadding && { '--carousel-peek': `calc(2 * ${centerPadding})` }),
  };
  const pages = Array.from({ length: position?.pages ?? 0 }, (_, page) => page);
  return (
    <div className="carousel-frame">
      <div
        ref={row}
        className={classNames(
          'carousel-row',
          centerMode && 'centered',
          settings.variableWidth && 'natural',
          carousel && 'sliding',
        )}
        style={style as CSSProperties}
      >
        <div className="carousel-track">{children}</div>
      </div>
      {carousel && position && pages.length > 1 && (
        <div className="carousel-controls">
          {settings.arrows !== false &&
            arrow('left', 'actions.previous', position.hasPrevious, () =>
              carousel.scrollPrev(prefersReducedMotion()),
            )}
          {settings.dots &&
            pages.map((page) => (
              <button
                key={page}
                type="button"
                className="iconbtn carousel-dot"
                aria-label={`${page + 1} / ${pages.length}`}
                aria-current={page === position.page}
                onClick={() => carousel.scrollTo(page, prefersReducedMotion())}
              />
            ))}
          {settings.arrows !== false &&
            arrow('right', 'actions.next', position.hasNext, () =>
              carousel.scrollNext(prefersReducedMotion()),
            )}
        </div>
      )}
    </div>
  );
}
