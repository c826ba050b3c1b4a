import { useMemo } from 'react';
import { CustomStyle } from '#app/components/theme/CustomStyle.tsx';
import { confineCss } from './liveCss.ts';

/** The custom CSS of a live, a step or an item. It applies to the whole live, and to nothing else. */
export function LiveStyle({ css }: { css: string | null | undefined }) {
  const style = useMemo(() => css && confineCss(css), [css]);
  return <CustomStyle style={style} />;
}
