/*
 * Shows one picture at a time over the whole screen, with buttons, arrow keys and swipes to step
 * through the gallery. The outer component handles closing: the popover's onhide and the close
 * button both set isClosing, which adds the class hide, and onHide follows after removalDelay. The
 * inner component holds the current index and the delayed active class.
 */
import './PictureGalleryFull.css';
import { useEffect, useEffectEvent, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { SlowFadeTransition } from '#app/components/motion/cssTransitions.tsx';
import { TransitionGroup } from '#app/components/motion/TransitionGroup.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { PictureGallerySettings } from './gallerySettings.ts';
import { PictureGalleryFullItem } from './PictureGalleryFullItem.tsx';
import { useStepGestures } from './useStepGestures.ts';

interface PictureGalleryFullProps extends PictureGallerySettings {
  /** The index of the first picture shown. */
  selected: number;
  /**
   * Called after the fade-out. The owner must then unmount the view, since isClosing never goes
   * back to false.
   */
  onHide(): void;
}

/** In milliseconds: the view fades in after its first paint, and is removed once it has faded out. */
const activationDelay = 50;
const removalDelay = 200;

/** The full-screen view. The popover provides its portal, its focus trap, and closes it with Esc and Back. */
export function PictureGalleryFull({ onHide, ...props }: PictureGalleryFullProps) {
  const [isClosing, setClosing] = useState(false);
  const close = () => setClosing(true);
  // The effect event calls the latest onHide without being a dependency. PictureGalleryBase passes
  // a new function on each render, which as a dependency would restart the timer.
  const hide = useEffectEvent(onHide);
  useEffect(() => {
    if (!isClosing) return undefined;
    const timer = setTimeout(() => hide(), removalDelay);
    // Unmounting during the fade cancels the pending call.
    return () => clearTimeout(timer);
  }, [isClosing]);
  // The popover keeps its show flag while closing, so the content is still there to fade out.
  return (
    <Popover show className="picturegallery-popover" transitionName="picturegallery" onhide={close}>
      <PictureGalleryFullContent {...props} isClosing={isClosing} onClose={close} />
    </Popover>
  );
}

interface ContentProps extends Omit<PictureGalleryFullProps, 'onHide'> {
  isClosing: boolean;
  onClose(): void;
}

function PictureGalleryFullContent({ items, selected, themeId, isClosing, onClose }: ContentProps) {
  const { translate } = useI18nResource();
  // The clicked index is only the starting point; steps change this state and are not reported to
  // the owner.
  const [current, setCurrent] = useState(selected);
  const [isActive, setActive] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setActive(true), activationDelay);
    return () => clearTimeout(timer);
  }, []);
  const count = items.length;
  // Adding count keeps the index from going negative and makes the gallery wrap around: of 5
  // pictures, a step of -1 from 0 gives (0 - 1 + 5) % 5 = 4, and a step of 1 from 4 gives 0. The
  // updater form lets quick steps build on each other.
  const step = (by: number) => setCurrent((index) => (index + by + count) % count);
  // The arrow keys work on the whole document, but swipes only where the returned handlers are
  // spread.
  const swipe = useStepGestures(step);
  const item = items[current];

  // With a single picture the buttons are hidden; keys and swipes still call step, which then
  // lands on index 0 again.
  const navButton = (icon: string, textKey: string, by: number) => (
    <button
      type="button"
      className={`btnnav iconbtn ${icon}`}
      aria-label={translate(textKey)}
      hidden={count < 2}
      onClick={() => step(by)}
    />
  );
  // The transition is keyed by the index, so each step mounts a new item, and the state of the
  // previous one, such as isLoaded, is not carried over.
  return (
    <div className={classNames('blocpicturegaleryfull', themeId, isActive && 'active', isClosing && 'hide')}>
      <div className="blocpicturegaleryfull-wrapper bloctheme">
        <div className="blocpicturegaleryfull-overlay" />
        <div className="blocpicturegaleryfull-content">
          <h2 className="position" aria-live="polite">
            {translate('gallery.position', { position: current + 1, count })}
          </h2>
          <div className="nav-previous">{navButton('velmar-chevronsmall-left', 'actions.previous', -1)}</div>
          <div className="picturecontent" {...swipe}>
            <TransitionGroup className="picturecontentitems">
              {item && (
                <SlowFadeTransition key={current}>
                  <PictureGalleryFullItem item={item} />
                </SlowFadeTransition>
              )}
            </TransitionGroup>
          </div>
          <div className="nav-next">{navButton('velmar-chevronsmall-right', 'actions.next', 1)}</div>
        </div>
        <div className="blocpicturegaleryfull-close">
          <button
            type="button"
            className="iconbtn velmar-cancel"
            aria-label={translate('actions.close')}
            onClick={onClose}
          />
        </div>
      </div>
    </div>
  );
}
