import { useRouter } from '#app/components/router.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import type { EventState } from '#app/types/state.ts';

/** Returns a function that opens the event's registration page, if it has one. */
export function useRegistration({ detail }: EventState): () => void {
  const { history } = useRouter();
  const urlservice = useInjected('urlservice');
  const page = detail?.configuration?.registration?.defaultRegistrationPage;
  return () => {
    if (page) history.push(urlservice.pageUrl(page));
  };
}
