import { useEffect, useEffectEvent, useRef } from 'react';
import { PopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { useRouter } from '#app/components/router.tsx';
import { actions as userMessageActions } from '#app/core/messages/userMessageService.ts';
import { readText, writeText } from '#app/helpers/storage/keyValueStorage.ts';
import { useAppSelector, useAppStore } from '#app/helpers/storeHooks.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { PopoverManagerHandle } from '#app/types/state.ts';
import { OnBoardingModal, type OnBoardingStep } from './OnBoardingModal.tsx';

interface OnBoardingProperties {
  steps?: OnBoardingStep[];
  /** Names the "seen" flag, so that blocs of several pages can share it. */
  storageKey?: string;
}

function getStorageKey({ template, bloctemplate, page }: BlocContentProps<OnBoardingProperties>): string {
  const { application, contentType, tinyUrl } = page.template ?? {};
  const place = [application, contentType, tinyUrl, bloctemplate.id, template.id].join('.');
  return `onboarding-close#${template.properties?.storageKey || place}`;
}

/** Opens a modal of a few steps the first time that this device shows the bloc. */
export function BlocOnBoarding(props: BlocContentProps<OnBoardingProperties>) {
  const { dispatch, getState } = useAppStore();
  const { history, route } = useRouter();
  const isModalOpen = useAppSelector(({ usermessage }) => usermessage.currentModal?.show);
  const manager = useRef<PopoverManagerHandle>(null);
  const showOnce = useEffectEvent(() => {
    // It would replace the open modal. The state is read afresh, since another bloc may just have opened one.
    if (getState().usermessage.currentModal?.show) return;
    // A link in the modal has closed it: this page is exiting.
    if (history.location.pathname !== route.location.pathname) return;
    const key = getStorageKey(props);
    if ((readText(key) ?? 'false') !== 'false') return;
    writeText(key, 'true');
    dispatch(
      userMessageActions.showModal(
        OnBoardingModal,
        '',
        { bloc: props, steps: props.template.properties?.steps ?? [] },
        'onboardingmodalpopover',
        null,
        undefined,
        manager.current ?? undefined,
      ),
    );
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: tries again when the open modal closes
  useEffect(() => showOnce(), [isModalOpen]);
  return <PopoverManager ref={manager} />;
}
