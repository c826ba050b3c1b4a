import { useRouter } from '#app/components/router.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { EventState } from '#app/types/state.ts';

/** Leads to the page where people register for the event; to nowhere when it has none. */
export function useRegistration({ detail }: EventState): () => void {
  const { history } = useRouter();
  const urlservice = useInjected('urlservice');
  const page = detail?.configuration?.registration?.defaultRegistrationPage;
  return () => {
    if (page) history.push(urlservice.pageUrl(page));
  };
}
