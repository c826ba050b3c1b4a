import { type ReactNode, useMemo } from 'react';
import { useSelector } from 'react-redux';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import type { UrlService } from '#app/types/pages.ts';
import type { AppState } from '#app/types/state.ts';

/** Gives the addresses of the current event to what is drawn outside its shell. */
export function UrlStateContext({ children }: { children?: ReactNode }) {
  const service = useSelector((state: AppState) => state.appMetaData.urls);
  const detail = useSelector((state: AppState) => state.event.detail);
  const languageCode = useSelector((state: AppState) => state.i18n.currentLanguageCode);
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
