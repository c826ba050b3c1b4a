import { type ReactNode, useMemo } from 'react';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import type { UrlService } from '#app/types/pages.ts';

/**
 * Provides the current event's URL service to components rendered outside its shell.
 *
 * @public Class components of other builds use it.
 */
export function UrlStateContext({ children }: { children?: ReactNode }) {
  const service = useAppSelector((state) => state.appMetaData.urls);
  const detail = useAppSelector((state) => state.event.detail);
  const languageCode = useAppSelector((state) => state.i18n.currentLanguageCode);
  const urlservice = useMemo<UrlService>(
    () => ({
      service,
      pageUrl: (path) => service.pageUrl(detail, languageCode, path),
      contentUrl: (path) => service.contentUrl(path),
    }),
    [service, detail, languageCode],
  );
  return (
    <ProvideInjected name="urlservice" value={urlservice}>
      {children}
    </ProvideInjected>
  );
}
