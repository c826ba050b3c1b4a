/*
 * Draws a button that opens the map, provided that the event has a venue, the page has a place and
 * there is a URL service. BlocMapWize supplies the click handler.
 */
import './ShowOnMap.css';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import { getMapVenue } from '#app/platform/indoorMap.ts';
import { BlocMapWize } from './BlocMapWize.tsx';
import { getMapPlace } from './mapPlace.ts';

/** A button that shows the page's entity on the venue's map. The node's own content is its label. */
export function ShowOnMap(props: ItemTemplateProps) {
  const event = useAppSelector((state) => state.event);
  const injectedUrlService = useInjected('urlservice', null);
  const urlservice = props.urlservice ?? injectedUrlService;
  const venue = getMapVenue(event.detail);
  const place = getMapPlace(props.page?.context);
  // On a page without an entity, place is an empty object, which passes this check: the map then
  // opens with nothing selected.
  if (!venue || !place || !urlservice) return null;
  // The label is rendered with the type span, which is allowed inside a button.
  return (
    <BlocMapWize data={{ ...venue, ...place }} event={event} urlservice={urlservice}>
      {(openMap) => (
        <button type="button" className="showonmap plainbtn" onClick={openMap}>
          <ItemTemplate {...props} template={{ ...props.template, type: 'span' }} />
        </button>
      )}
    </BlocMapWize>
  );
}
