import { useLayoutEffect, useRef } from 'react';
import { importSheets } from './importedSheets.ts';
import { confineCss } from './liveCss.ts';
import { setSheets } from './liveSheets.ts';

/** The custom CSS of a live, a step or an item. It applies to the whole live, and to nothing else. */
export function LiveStyle({ css }: { css: string | null | undefined }) {
  const place = useRef<HTMLStyleElement>(null);
  useLayoutEffect(() => {
    const element = place.current;
    if (!element || !css) return undefined;
    const sheet = confineCss(css);
    setSheets(element, [sheet]);
    let isShown = true;
    importSheets(css).then((imported) => {
      if (isShown && imported.length) setSheets(element, [...imported, sheet]);
    });
    return () => {
      isShown = false;
      setSheets(element, []);
    };
  }, [css]);
  return css ? <style ref={place} /> : null;
}
