import { makeUrlService } from '#app/shell/urlservice.ts';
import type { AppStore } from '#app/types/state.ts';
import { type DrawPiece, drawInEvent } from './fakePage.tsx';

/** Draws a part of the frame around the event that is open in the store, until the running test ends. */
export function drawInFrame(store: AppStore, draw: DrawPiece) {
  const path = '/demo';
  return drawInEvent(store, draw, { path, urlservice: makeUrlService(path, store.getState().i18n) });
}
