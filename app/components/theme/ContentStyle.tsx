import { memo } from 'react';
import type { BlocTheme } from '#app/types/config.ts';

export interface ContentStyleProps {
  /** A style sheet that an organiser wrote. */
  css?: string | null | undefined;
  blocid?: string | null | undefined;
  contentid?: string | null | undefined;
  theme?: BlocTheme | null | undefined;
}

/** Replaces the sheet's ##placeholders with selectors and theme colours. */
export function fillStyleSheet({ css, blocid, contentid, theme }: ContentStyleProps): string {
  const values: Record<string, unknown> = {
    ...(blocid && { blocid: `#bl-${blocid}` }),
    ...(contentid && { contentid: `#ct-${contentid}` }),
    ...(theme && {
      defaultbgtext: theme.style?.color,
      defaultbg: theme.style?.backgroundColor,
      accentbgtext: theme.accentBg?.color,
      accentbg: theme.accentBg?.backgroundColor,
      accent2bgtext: theme.accent2Bg?.color,
      accent2bg: theme.accent2Bg?.backgroundColor,
    }),
  };
  return (css ?? '').replace(
    /##(blocid|contentid|(?:default|accent2?)bg(?:text)?)/g,
    (placeholder, name: string) => (name in values ? String(values[name] ?? '') : placeholder),
  );
}

/** The CSS is set as text, never as HTML, so it needs no sanitiser, which would break "<" and ">" in rules. */
export const ContentStyle = memo((props: ContentStyleProps) =>
  props.css ? <style>{fillStyleSheet(props)}</style> : null,
);
