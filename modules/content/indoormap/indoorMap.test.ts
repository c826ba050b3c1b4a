// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import type { IndoorMapPlugin, IndoorMapView } from '#app/platform/plugins.ts';
import { getMapPlace } from './mapPlace.ts';
import { type IMapWizeActionData, openMapWize } from './openMapWize.ts';

/**
 * Makes a time slot, whose room has no place on the map if the id is left out.
 */
const room = (mapwizeid?: string) => ({ room: { mapwizeid } });

// An empty object and undefined mean different things: the first opens the map with nothing
// selected, the second hides the button. Two time slots give undefined even when they share a
// room, because only their number is checked. A Person has no case of its own, so its id is not
// read.
it.each([
  [{}, {}],
  [{ entityKind: 'Exhibitor', entity: { mapwizeid: 'm' } }, { placeId: 'm' }],
  [{ entityKind: 'Exhibitor', entity: {} }, undefined],
  [{ entityKind: 'Session', entity: { timeslots: [room('m')] } }, { placeId: 'm' }],
  [{ entityKind: 'Session', entity: { timeslots: [room('m'), room('m')] } }, undefined],
  [{ entityKind: 'EventTheme', entity: { mapwizeid: 'm' } }, { placeListId: 'm' }],
  [{ entityKind: 'Person', entity: { mapwizeid: 'm' } }, undefined],
])('finds the place of %j', (context, place) => {
  expect(getMapPlace(context)).toEqual(place);
});

/**
 * Taken from the plugin's type, so that the mock keeps to the real signature.
 */
type Download = ReturnType<IndoorMapPlugin['createOfflineManager']>['downloadDataForVenue'];
const download = vi.fn<Download>();

// Progress is kept in localStorage and calls in the mock, so both would carry over into the next
// test.
beforeEach(() => {
  localStorage.clear();
  download.mockClear();
  vi.stubGlobal('velmar', { config: { indoorMapStyleHost: 'map.test' } });
});

/**
 * Opens the map with a fake plugin and returns its mocks. By default the view closes at once and
 * without failure, and only the place "stand" belongs to an exhibitor, with the id x1.
 */
function open(data: Partial<IMapWizeActionData>) {
  const view = {
    selectPlace: vi.fn(),
    selectPlaceList: vi.fn(),
    setCallback: vi.fn<IndoorMapView['setCallback']>(),
    close: vi.fn<IndoorMapView['close']>((onClosed) => onClosed()),
  };
  const createMapwizeView = vi.fn<IndoorMapPlugin['createMapwizeView']>(() => view);
  // The plugin is reached as a global, so the stub has to be in place before openMapWize runs.
  vi.stubGlobal('Mapwize', {
    createMapwizeView,
    createOfflineManager: () => ({ downloadDataForVenue: download }),
  });
  const [push, onClosed] = [vi.fn(), vi.fn()];
  openMapWize(
    { venueId: 'v', venueAlias: 'a', apiKey: 'k', universeId: 'u', ...data },
    { findOne: ({ mapwizeid }) => (mapwizeid === 'stand' ? { id: 'x1' } : undefined) },
    undefined,
    { history: { push } },
    { pageUrl: (path) => `/e/${path}` },
    onClosed,
    { translate: (key) => key },
  );
  // Plays the plugin's report that the view is open, then returns the callbacks that openMapWize
  // has registered on the view by that time.
  const finishOpening = () => {
    createMapwizeView.mock.lastCall?.[1]();
    return view.setCallback.mock.lastCall?.[0];
  };
  return { view, push, onClosed, finishOpening };
}

// With both ids given, the single place wins over the list. The tap on the information button
// already ends the view, so the close button after it must not run onClosed a second time.
it('selects once the view has opened, and leaves it for the page of a stand', () => {
  const { view, push, onClosed, finishOpening } = open({ placeId: 'stand', placeListId: 'ignored' });
  expect(view.selectPlace).not.toHaveBeenCalled();
  const callbacks = finishOpening();
  expect(view.selectPlace.mock.lastCall?.slice(0, 2)).toEqual(['stand', true]);
  expect(view.selectPlaceList).not.toHaveBeenCalled();

  callbacks?.TapOnPlaceInformationButton?.({ _id: 'stand' });
  callbacks?.TapOnCloseButton?.();
  expect(push.mock.calls).toEqual([[{ pathname: '/e/partners/x1' }]]);
  expect(onClosed).toHaveBeenCalledOnce();
});

// In both cases the user stays on the same page and onClosed still runs once, but only one of the
// two shows an alert.
it('opens no page for an unknown place, or when the view fails to close', () => {
  const alert = vi.spyOn(window, 'alert').mockReturnValue();
  const unknown = open({});
  unknown.finishOpening()?.TapOnPlaceInformationButton?.({ _id: 'toilets' });
  const stuck = open({});
  // Replaces the default close, so that the failure callback runs instead of onClosed.
  stuck.view.close.mockImplementation((_onClosed, onFailure) => onFailure('stuck'));
  stuck.finishOpening()?.TapOnPlaceInformationButton?.({ _id: 'stand' });

  expect(alert).toHaveBeenCalledOnce();
  for (const { push, onClosed } of [unknown, stuck]) {
    expect(push).not.toHaveBeenCalled();
    expect(onClosed).toHaveBeenCalledOnce();
  }
});

// Of the five calls to open, three start a download. The second finds the first one still running,
// the third tries again after the failure, and the fourth finds the venue done. The annex is
// tracked apart from the hall.
it('downloads each venue until it has succeeded, and never twice at a time', () => {
  open({ venueId: 'hall' });
  open({ venueId: 'hall' });
  // Only the first open has started a download so far, so these are the callbacks of that one.
  const [, , , onFailure, onProgress] = download.mock.lastCall ?? [];
  onProgress?.(3);
  onFailure?.('offline');
  expect(localStorage.getItem('mapwize_sync_offline')).toBe('3');

  open({ venueId: 'hall' });
  // The last call is now the second attempt, and its third argument reports success.
  download.mock.lastCall?.[2]();
  open({ venueId: 'hall' });
  open({ venueId: 'annex' });
  expect(download.mock.calls.map(([venueId]) => venueId)).toEqual(['hall', 'hall', 'annex']);
});
