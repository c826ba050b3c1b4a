/*
 * Picks the layout for a gallery's settings and holds the index of the picture that is open full
 * screen. A click on a tile sets that index, which mounts PictureGalleryFull, and its onHide
 * clears it again. The root has the class offscreen until the gallery has come near the visible
 * area.
 */
import './PictureGalleryBase.css';
import './texts/register.ts';
import { useEffect, useRef, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { CarouselPictureGallery } from './CarouselPictureGallery.tsx';
import type { PictureGallerySettings } from './gallerySettings.ts';
import { MozzaikPictureGallery } from './MozzaikPictureGallery.tsx';
import { PictureGalleryFull } from './PictureGalleryFull.tsx';

/** Tiles are background images, which browsers don't load lazily by themselves. */
function useHasComeNear() {
  const element = useRef<HTMLDivElement>(null);
  // Without IntersectionObserver the gallery counts as near from the start, as nothing could
  // report it later.
  const [isNear, setNear] = useState(typeof IntersectionObserver === 'undefined');
  useEffect(() => {
    // Once isNear is true, the cleanup disconnects the observer and no new one is made, so the
    // gallery stays near when it is scrolled away.
    if (isNear || !element.current) return undefined;
    const onChange = (entries: IntersectionObserverEntry[]) =>
      setNear(entries.some(({ isIntersecting }) => isIntersecting));
    // The page scrolls in an element of its own, whose edge only `scrollMargin` extends.
    const margins = { rootMargin: '600px', scrollMargin: '600px' };
    const observer = new IntersectionObserver(onChange, margins);
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [isNear]);
  return [element, isNear] as const;
}

/** The tiles in their layout, and the full-screen view that they open. */
export function PictureGalleryBase(settings: PictureGallerySettings) {
  const { items, display, contentClassName, disableFullScreenView } = settings;
  // Undefined means closed. Compare with undefined rather than for truth, since 0 is the first
  // picture.
  const [selected, setSelected] = useState<number>();
  const [element, isNear] = useHasComeNear();
  // This return must stay below the hooks, which have to run in the same order on each render.
  if (items.length === 0) return <div className="empty" />;
  // Without a handler the tiles are plain divs, so nothing sets selected.
  const layout = { ...settings, onItemClicked: disableFullScreenView ? undefined : setSelected };
  return (
    <div
      ref={element}
      className={classNames(
        contentClassName,
        `picturegallerybase display-${display}`,
        !isNear && 'offscreen',
      )}
    >
      {display === 'mozzaik' ? (
        <MozzaikPictureGallery {...layout} />
      ) : (
        <CarouselPictureGallery {...layout} applyRationOnItem={display === 'thumbcarousel'} />
      )}
      {selected !== undefined && (
        <PictureGalleryFull {...settings} selected={selected} onHide={() => setSelected(undefined)} />
      )}
    </div>
  );
}
