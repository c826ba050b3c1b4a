/*
 * Picks a bloc's theme and theme class through early returns, so the first case that applies wins.
 */
import type { BlocTheme, VisualConfiguration } from '#app/types/config.ts';
import type { Bloc } from '#app/types/templates.ts';

interface ResolvedTheme {
  theme: BlocTheme | undefined;
  themeClass: string;
}

/** Precedence: the given theme, the bloc's preset, the bloc's own theme, the event's default. */
export function resolveBlocTheme(
  bloc: Pick<Bloc, 'theme' | 'themePreset'>,
  given: BlocTheme | null | undefined,
  givenClass = '',
  visualConfiguration?: VisualConfiguration | null,
): ResolvedTheme {
  // Without a visual configuration there are no presets or default to consult.
  if (given || !visualConfiguration) return { theme: given ?? bloc.theme, themeClass: givenClass };
  const { defaultTheme, blocThemes } = visualConfiguration;
  const { themePreset } = bloc;
  if (!themePreset) return { theme: bloc.theme ?? defaultTheme, themeClass: givenClass };
  // A preset without a match takes the default, not `bloc.theme`, and keeps its class.
  return {
    theme: blocThemes?.find(({ id }) => id === themePreset) ?? defaultTheme,
    themeClass: `bloctheme-${themePreset}`,
  };
}
