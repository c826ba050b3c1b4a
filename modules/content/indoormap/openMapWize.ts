import './texts/register.ts';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { getIndoorMap, type IndoorMapVenue } from '#app/platform/indoorMap.ts';
import type { IndoorMapView } from '#app/platform/plugins.ts';
import type { UrlService } from '#app/types/pages.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { downloadVenue } from './offlineVenue.ts';

export interface IMapWizeActionData extends IndoorMapVenue {
  /** A stand or a room, to centre on and select. */
  placeId?: string | undefined;
  /** The places of a theme, selected when there is no `placeId`. */
  placeListId?: string | undefined;
}

interface MappedCollection {
  findOne(fields: { mapwizeid: string }): { id: string } | undefined;
}

const logger = getLogger('UI');

/** The view covers the button that was pressed only once it has opened. */
let isOpening = false;

function select(view: IndoorMapView, { placeId, placeListId }: IMapWizeActionData): void {
  const onSelected = () => {};
  const onFailure = (error: unknown) => logger.warn(`Select place failed err: ${JSON.stringify(error)}`);
  if (placeId) view.selectPlace(placeId, true, onSelected, onFailure);
  else if (placeListId) view.selectPlaceList(placeListId, onSelected, onFailure);
}

/**
 * Opens the venue's map above the app. The information button of a stand or a theme leads to its page.
 * `onClosed` is called once, however the view ends.
 */
export function openMapWize(
  data: IMapWizeActionData,
  exhibitors: MappedCollection | undefined,
  eventThemes: MappedCollection | undefined,
  router: { history: { push(to: { pathname: string }): void } },
  urlservice: Pick<UrlService, 'pageUrl'>,
  onClosed: () => void,
  { translate }: Pick<I18nResource, 'translate'>,
): void {
  let hasEnded = false;
  const end = (beforeClosed?: () => void) => {
    if (hasEnded) return;
    hasEnded = true;
    beforeClosed?.();
    onClosed();
  };

  const plugin = getIndoorMap();
  if (!plugin) {
    end(() => renderToast(translate('indoormap.unavailable')));
    return;
  }
  downloadVenue(plugin, data);
  if (isOpening) return;
  isOpening = true;

  const leaveFor =
    (collection: MappedCollection | undefined, path: string) =>
    ({ _id }: { _id: string }) => {
      const openPage = () => {
        const record = collection?.findOne({ mapwizeid: _id });
        if (record) router.history.push({ pathname: urlservice.pageUrl(`${path}/${record.id}`) });
        else window.alert(translate('indoormap.noinformation'));
      };
      view.close(
        () => end(openPage),
        (error) => end(() => logger.error('error closing mapwize', error)),
      );
    };
  const onOpened = () => {
    isOpening = false;
    logger.info('successfuly opened mapwize');
    select(view, data);
    view.setCallback({
      TapOnPlaceInformationButton: leaveFor(exhibitors, 'partners'),
      TapOnPlaceListInformationButton: leaveFor(eventThemes, 'eventtheme'),
      TapOnCloseButton: () => end(),
      // The app has nothing to do on these events.
      DidLoad() {},
      DidTapOnFollowWithoutLocation() {},
      DidTapOnMenu() {},
    });
  };
  const view = plugin.createMapwizeView(
    {
      centerOnVenueId: data.venueId,
      restrictContentToVenueId: data.venueId,
      showCloseButton: true,
      showInformationButtonForPlaceLists: true,
      showInformationButtonForPlaces: true,
      ...(data.placeId && { centerOnPlaceId: data.placeId }),
    },
    onOpened,
    (error) => {
      isOpening = false;
      end(() => {
        logger.error('error creating mapwize view', error);
        renderToast(translate('error.dataload'), 'error');
      });
    },
  );
}
