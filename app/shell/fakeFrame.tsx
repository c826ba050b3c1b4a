import { createMemoryHistory, type MemoryHistory } from 'history';
import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider, shallowEqual, useSelector } from 'react-redux';
import { onTestFinished, vi } from 'vitest';
import { Router } from '#app/components/router.tsx';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import type { PageInputs } from '#app/types/pages.ts';
import type { AppState, AppStore } from '#app/types/state.ts';
import { makeUrlService } from './urlservice.ts';

const slices = ({ event, user, i18n }: AppState) => ({ event, user, i18n });

type DrawPart = (inputs: PageInputs) => ReactNode;

const Part = ({ draw }: { draw: DrawPart }) => draw(useSelector(slices, shallowEqual));

/** Draws a part of the frame around the event that is open in the store, until the running test ends. */
export async function drawInFrame(store: AppStore, draw: DrawPart): Promise<MemoryHistory> {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const root = createRoot(document.body.appendChild(document.createElement('div')));
  onTestFinished(async () => {
    await act(async () => root.unmount());
    document.body.replaceChildren();
    vi.unstubAllGlobals();
  });
  const history = createMemoryHistory({ initialEntries: ['/demo'] });
  await act(async () =>
    root.render(
      <Provider store={store}>
        <ProvideInjected name="store" value={store}>
          <ProvideInjected name="urlservice" value={makeUrlService('/demo', store.getState().i18n)}>
            <Router history={history}>
              <Part draw={draw} />
            </Router>
          </ProvideInjected>
        </ProvideInjected>
      </Provider>,
    ),
  );
  return history;
}

export const textsOf = (selector: string): (string | null)[] =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);

export const click = (selector: string) =>
  act(async () => document.querySelector<HTMLElement>(selector)?.click());
