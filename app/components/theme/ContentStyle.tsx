import { memo } from 'react';
import type { BlocTheme } from '#app/types/config.ts';

export interface ContentStyleProps {
  /** A style sheet that an organiser wrote. */
  css?: string | null | undefined;
  blocid?: string | null | undefined;
  contentid?: string | null | undefined;
  theme?: BlocTheme | null | undefined;
}

/** Puts names and colours in the place of the sheet's placeholders. */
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

/** The sheet is the text of its element and never markup: a sanitiser would only break the "<" and ">" of its rules. */
export const ContentStyle = memo((props: ContentStyleProps) =>
  props.css ? <style>{fillStyleSheet(props)}</style> : null,
);
