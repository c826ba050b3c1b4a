// @vitest-environment jsdom
import type { ReactNode } from 'react';
import { describe, expect, it, vi } from 'vitest';
import { createTestRoot } from '#app/testing/testRoot.ts';
import type { I18nState, LanguageBag, TextResources } from '#app/types/texts.ts';
import { AppLabel } from './AppLabel.tsx';
import { AppTextLabel } from './AppTextLabel.tsx';
import { DynLabel } from './DynLabel.tsx';
import { getCalendarText } from './dates.ts';
import { I18NResourcesContext } from './I18NResourcesContext.tsx';
import { I18NStateContext } from './I18NStateContext.tsx';
import { StandAloneAppLabel } from './StandAloneAppLabel.tsx';
import { labelsToResources, translateBag } from './texts.ts';

/**
 * Only French, so finding one of these texts under another current language proves that a fallback
 * was used.
 */
const builtIn: TextResources = { fr: { save: 'Enregistrer', hello: 'Bonjour {name}', empty: '' } };

/**
 * Here `currentLanguage` holds the built-in texts themselves, while the code says which language
 * to look up.
 */
const i18nIn = (code: string, defaultlng: string | null = null): I18nState => ({
  defaultlng,
  supported: null,
  currentLanguage: builtIn,
  currentLanguageCode: code,
  currentDateDisplayLanguageCode: code,
  isReady: true,
});

function render(element: ReactNode, i18n = i18nIn('fr')): string {
  const { host, renderSync } = createTestRoot();
  renderSync(<I18NStateContext i18n={i18n}>{element}</I18NStateContext>);
  return host.innerHTML;
}

describe('the text of a key', () => {
  // A layer that a case leaves out arrives as undefined and adds nothing to the lookup.
  const inLayers = (key: string, [outer, inner]: TextResources[]) => (
    <I18NResourcesContext resources={outer}>
      <I18NResourcesContext resources={inner}>
        <AppTextLabel i18n={key} />
      </I18NResourcesContext>
    </I18NResourcesContext>
  );
  const module: TextResources = {
    fr: { save: 'du module', own: 'propre' },
    en: { own: 'own', only: 'only' },
  };
  const event: TextResources = { en: { save: 'from the event' } };

  // The language is the outer loop of the lookup and the layer the inner one. With "fr" and an
  // event that has "save" in English only, the built-in French text is found before English is
  // tried. With "de" and French as the default, the built-in French text again wins over the
  // event's English one.
  it.each([
    ['the innermost layer that has it', 'save', [module, { fr: { save: 'du contenu' } }], 'fr', 'du contenu'],
    ['the outer one for a key of its own', 'own', [module, event], 'fr', 'propre'],
    ['its own language before an inner layer', 'save', [event], 'fr', 'Enregistrer'],
    ['another language when there is no other', 'only', [module], 'fr', 'only'],
    ['the default language for a third one', 'save', [event], 'de', 'Enregistrer', 'fr'],
    ['the empty text that it has', 'empty', [], 'fr', ''],
    ['the key itself', 'nowhere', [module], 'fr', 'nowhere'],
  ])('is from %s', (_rule, key, layers, code, expected, byDefault = 'en') => {
    expect(render(inLayers(key, layers), i18nIn(code, byDefault))).toBe(`<span>${expected}</span>`);
  });

  // A raw empty string counts as a translation and would hide the outer text, as the "empty" case
  // above shows. labelsToResources drops it, so the search goes on to the built-in text.
  it('falls back to the outer layer for a label that the organiser left empty', () => {
    expect(render(inLayers('save', [labelsToResources({ fr: { save: '' } }) ?? {}]))).toContain(
      'Enregistrer',
    );
  });
});

it('escapes placeholder values', () => {
  const name = '<img src=x onerror=alert(1)>';
  const escaped = 'Bonjour &lt;img src=x onerror=alert(1)&gt;';
  expect(render(<AppLabel i18n="hello" inject={{ name }} />)).toBe(`<span>${escaped}</span>`);
  expect(render(<AppTextLabel i18n="hello" inject={{ name }} />)).toBe(`<span>${escaped}</span>`);
  // The template's own tags stay and only the injected value is escaped.
  expect(render(<DynLabel i18n={{ fr: '<b>{name}</b>' }} inject={{ name: 'R&D' }} />)).toBe(
    '<span><b>R&amp;D</b></span>',
  );
  // Sanitising removes the script together with its content, not just its tags.
  expect(render(<DynLabel component="p" i18n={{ fr: 'a<script>b()</script>' }} />)).toBe('<p>a</p>');
});

// Without a default language the order is the current language, English, then the first language
// with a text. That last step needs keys that look like language codes: "name", "url" and list
// indexes don't, and a lone "id" is taken for a record's identifier although it has the form of a
// code.
it.each([
  [{ fr: 'oui', en: 'yes' }, 'fr', 'oui'],
  [{ fr: 'oui', en: 'yes' }, 'de', 'yes'],
  [{ fr: null, it: 'sì' }, 'fr', 'sì'],
  [{ it: 'sì' }, 'fr', 'sì'],
  [{ 'pt-br': 'sim' }, 'fr', 'sim'],
  [{ id: '0b6e5a1c' }, 'fr', ''],
  [{ id: '0b6e5a1c', name: 'La Nef' }, 'fr', ''],
  [{ url: 'hall.jpg' }, 'fr', ''],
  [['quay', 'hall'], 'fr', ''],
  ['as it is', 'fr', 'as it is'],
  [null, 'fr', ''],
])('reads the bag %j in "%s" as "%s"', (bag, code, expected) => {
  expect(translateBag(i18nIn(code), bag as LanguageBag | string | null)).toBe(expected);
});

// An object replaces the built-in text only where it has a non-empty text in the current language;
// its English "Keep" appears just for a key that has no text at all. A string is looked up as a
// key itself, so "hello" gives the French greeting, and an empty one leaves `textKey` in charge.
it.each<[LanguageBag | string | null, string, string]>([
  [{ fr: 'Garder {name}', en: 'Keep' }, 'save', 'Garder Ada'],
  [{ en: 'Keep' }, 'save', 'Enregistrer'],
  [{ fr: '' }, 'save', 'Enregistrer'],
  ['', 'save', 'Enregistrer'],
  [null, 'save', 'Enregistrer'],
  ['hello', 'save', 'Bonjour Ada'],
  [{ en: 'Keep' }, 'nowhere', 'Keep'],
])('shows the custom text %j in place of "%s" as "%s"', (custom, textKey, expected) => {
  const label = <DynLabel i18n={custom} textKey={textKey} inject={{ name: 'Ada' }} />;
  expect(render(label)).toBe(`<span>${expected}</span>`);
});

// "it" has no text and "fr-CA" is shortened to "fr", which comes before the English fallback.
it('uses a language of the user before the translations have loaded', () => {
  vi.stubGlobal('navigator', { languages: ['it', 'fr-CA'] });
  const resources = { en: { retry: 'Retry' }, fr: { retry: 'Réessayer' } };
  expect(render(<StandAloneAppLabel i18n="retry" resources={resources} />)).toBe('<span>Réessayer</span>');
});

// Days are counted between midnights, not in spans of 24 hours. From noon on 4 March, midnight on
// the 5th is only 12 hours away but already tomorrow. The 8th is 4 days ahead and gets its
// weekday; the 11th, at 7 days, and the 1st, at -3, fall outside the range of -1 to 6 and become
// plain dates.
it.each([
  ['2026-03-04T09:30:00', 'Today, 9:30 AM'],
  ['2026-03-05T00:00:00', 'Tomorrow, 12:00 AM'],
  ['2026-03-03T23:59:00', 'Yesterday, 11:59 PM'],
  ['2026-03-08T10:00:00', 'Sunday, 10:00 AM'],
  ['2026-03-11T10:00:00', 'March 11, 2026'],
  ['2026-03-01T10:00:00', 'March 1, 2026'],
])('formats %s as "%s"', (date, expected) => {
  expect(getCalendarText(i18nIn('en'), date, '2026-03-04T12:00:00')).toBe(expected);
});
