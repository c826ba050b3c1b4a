import { makeUrlService } from '#app/shell/urlservice.ts';
import type { AppStore } from '#app/types/state.ts';
import { type RenderContent, renderInEvent } from './fakePage.tsx';

/** Draws a part of the frame around the event that is open in the store, until the running test ends. */
export function renderInFrame(store: AppStore, draw: RenderContent) {
  const path = '/demo';
  return renderInEvent(store, draw, { path, urlservice: makeUrlService(path, store.getState().i18n) });
}
