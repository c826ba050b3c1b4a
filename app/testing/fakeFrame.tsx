import { makeUrlService } from '#app/shell/urlservice.ts';
import type { AppStore } from '#app/types/state.ts';
import { type RenderContent, renderInEvent } from './fakePage.tsx';

/** Renders a part of the shell for the store's current event, until the running test ends. */
export function renderInFrame(store: AppStore, content: RenderContent) {
  const path = '/demo';
  return renderInEvent(store, content, { path, urlservice: makeUrlService(path, store.getState().i18n) });
}
