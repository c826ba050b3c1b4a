// @vitest-environment jsdom
import { Component, createContext } from 'react';
import { expect, it } from 'vitest';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { InjectedEntries } from '#app/helpers/injectedContext.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { renderInEvent } from '#app/testing/fakePage.tsx';
import { injecti18nresource } from './EventTradsContext.tsx';

/**
 * Has no contextType, so injecti18nresource assigns one to the class. The declared field only
 * types what React puts into this.context.
 */
class Reading extends Component {
  declare context: InjectedEntries;
  override render() {
    return this.context.i18nresource.translate('greeting');
  }
}

/**
 * Its own contextType must survive the wrapping, which only fills in a missing one. Replacing it
 * would render an object instead of the text.
 */
class ReadingAnother extends Component {
  static override contextType = createContext('its own');
  declare context: string;
  override render() {
    return this.context;
  }
}

it.each([
  ['a class', Reading, 'Hello'],
  ['a class that reads another context', ReadingAnother, 'its own'],
  ['a function', () => useI18nResource().translate('greeting'), 'Hello'],
])('gives texts to %s', async (_name, component, text) => {
  // The event opened below has no texts of its own to override the greeting.
  const WithTexts = injecti18nresource({ en: { greeting: 'Hello' } })(component);
  await renderInEvent(openEvent([]), () => <WithTexts />);
  expect(document.body.textContent).toBe(text);
});
