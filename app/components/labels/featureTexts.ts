import type { TextResources } from '#app/types/texts.ts';

const registered: TextResources = {};

/** The texts of every feature loaded so far. */
export const featureTexts: Readonly<TextResources> = registered;

/**
 * Adds a feature's built-in texts for the whole app, below the event's and a content's own. Call it from the
 * feature's `texts/register.ts`, so that it runs when the feature loads and before anything of it renders.
 *
 * Keys are global. To give an existing key another text within one component, use `injecti18nresource`.
 */
export function registerTexts(resources: Record<'en' | 'fr', Record<string, string>>): void {
  for (const [language, texts] of Object.entries(resources)) {
    registered[language] = { ...registered[language], ...texts };
  }
}
