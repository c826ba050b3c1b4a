import { type DrawPiece, drawInEvent } from '#app/pages/fakePage.tsx';
import type { AppStore } from '#app/types/state.ts';
import { makeUrlService } from './urlservice.ts';

/** Draws a part of the frame around the event that is open in the store, until the running test ends. */
export function drawInFrame(store: AppStore, draw: DrawPiece) {
  const path = '/demo';
  return drawInEvent(store, draw, { path, urlservice: makeUrlService(path, store.getState().i18n) });
}
