/*
 * Shows teaser items in a carousel whose number of visible slides follows the available width. The
 * first item is also rendered into a hidden, inert copy outside the carousel, where its width does
 * not depend on the slide count being computed. That width and the container's width give the
 * count, which reaches the carousel as its `slidesToShow` setting.
 */
import { useElementSize } from '#app/components/layout/useElementSize.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { BlocTitle } from '../frame/BlocTitle.tsx';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { Carousel, type CarouselSettings } from './Carousel.tsx';
import { getItemKeys, getTeaserItems, renderTeaserItem } from './teaserItem.tsx';
import type { TeaserDisplayProps } from './teaserTypes.ts';

const gap = 10;

/** Counts the whole slides that fit, from the natural width of the first item. */
function useSlidesThatFit() {
  const [box, space] = useElementSize<HTMLDivElement>();
  const [sample, slide] = useElementSize<HTMLDivElement>();
  // With 1000 of space and a slide of 240, 1000 / 250 gives 4 slides; with 990 it gives 3. A
  // missing size or a zero width falls back to 1, as dividing by the gap alone would give a huge
  // count.
  const count = space && slide?.width ? Math.floor(space.width / (slide.width + gap)) : 1;
  // A container narrower than one slide floors to 0, which is raised to 1 here.
  return { box, sample, count: Math.max(1, count) };
}

function TeaserCarouselMeasure(props: TeaserDisplayProps) {
  const { itemClassName, template, onGetItem } = props;
  const { box, sample, count } = useSlidesThatFit();
  const items = getTeaserItems(props);
  const keys = getItemKeys(items);
  const [first] = items;
  // These settings are spread before the computed counts, so a `slidesToShow` or `slidesToScroll`
  // from the template is overridden.
  const settings = template.properties?.sliderSettings as CarouselSettings | undefined;
  // A whole row of slides has no centre to show.
  const slidesToScroll = settings?.centerMode ? 1 : count;
  // With `onGetItem` the slide itself is the item element; otherwise an inner element takes
  // `velmar-item` and the item's id.
  const slideClasses = classNames(onGetItem && 'velmar-item', 'carouselitem', itemClassName);
  return (
    <div ref={box} className="bloc-content bloc-carousel velmar-items carousel">
      <div className="bloc-carousel-measure velmar-items carousel" aria-hidden inert>
        <div ref={sample} className={classNames('velmar-item carouselitem', itemClassName)}>
          {first && renderTeaserItem({ ...props, editable: false }, ...first)}
        </div>
      </div>
      <Carousel settings={{ ...settings, slidesToShow: count, slidesToScroll }}>
        {items.map(([item, index], position) => (
          <div key={keys[position]} className={slideClasses}>
            {onGetItem ? (
              renderTeaserItem(props, item, index)
            ) : (
              <div id={`item-${item.id}`} className={classNames('velmar-item', itemClassName)}>
                {renderTeaserItem(props, item, index)}
              </div>
            )}
          </div>
        ))}
      </Carousel>
    </div>
  );
}

export function TeaserItemsCarousel(props: TeaserDisplayProps) {
  const { className, sheet } = props;
  return (
    <DynamicBloc {...props} className={classNames('carousel', className)}>
      {sheet}
      <BlocTitle {...props} className="bloc-header" />
      <TeaserCarouselMeasure {...props} />
      <div className="velmar-clearfix" />
    </DynamicBloc>
  );
}
