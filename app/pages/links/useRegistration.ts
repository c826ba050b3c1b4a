import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { useRouter } from '#app/components/router.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { EventState } from '#app/types/state.ts';

/** Returns a function that opens the event's registration page, or says that it has none. */
export function useRegistration({ detail }: EventState): () => void {
  const { history } = useRouter();
  const urlservice = useInjected('urlservice');
  const { translate } = useI18nResource();
  const page = detail?.configuration?.registration?.defaultRegistrationPage;
  return () => {
    if (page) history.push(urlservice.pageUrl(page));
    else renderToast(translate('registration.unavailable'));
  };
}
