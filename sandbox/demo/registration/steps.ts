/** Builders for registration pages and their steps. */
import { bloc, type Config, content, page } from '../templates/parts.ts';
import type { Bag } from '../text.ts';

/** Turns texts by key into a step's labels, which are by language. */
export const stepLabels = (texts: Record<string, Bag>) =>
  Object.fromEntries(
    (['en', 'fr'] as const).map((language) => [
      language,
      Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, text[language]])),
    ]),
  );

const columnStyle = `##contentid .dynamiccontentbloc { max-width: 45rem; margin-inline: auto; }
##contentid .dynamiccontentbloc > .bloc-header { padding-bottom: 20px; border-bottom: 1px solid var(--color-line); }
##contentid .registration-step-title small { display: block; margin-bottom: 4px; font-size: .875rem; color: var(--color-text-light); }
##contentid .steptitle .pretitle { color: var(--color-text-light); }
##contentid .steptitle .bloctitle { font-size: 1.375rem; font-weight: 700; }`;

/** A page with one registration, in a column under its title. */
export const registrationPage = (
  id: string,
  title: Bag,
  description: Bag,
  properties: Config,
  customCSS = '',
) =>
  page(title, [
    bloc(
      id,
      [
        content(
          `${id}-steps`,
          'multistepregistration',
          { entity: 'Person', ...properties },
          {
            header: { title, description },
            layout: { align: 'left' },
            customCSS: `${columnStyle}\n${customCSS}`,
          },
        ),
      ],
      { themePreset: 'whitebloc' },
    ),
  ]);
