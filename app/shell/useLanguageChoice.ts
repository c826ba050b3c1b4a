import type { MouseEvent } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { useRouter } from '#app/components/router.tsx';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { useBoundActions } from '#app/pages/useBoundActions.ts';

/** Returns a factory of click handlers that switch the current page to a language. */
export function useLanguageChoice(): (code: string) => (event: MouseEvent) => void {
  const router = useRouter();
  const { setCurrentLanguage } = useBoundActions(i18nActions);
  return (code) => (event) => {
    claimClick(event);
    setCurrentLanguage(router, router.route.match.params, code);
  };
}
