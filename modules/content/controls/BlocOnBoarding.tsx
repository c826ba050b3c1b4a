import { useEffect, useEffectEvent, useRef } from 'react';
import { PopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { actions as userMessageActions } from '#app/core/messages/userMessageService.ts';
import { readText, writeText } from '#app/helpers/storage/keyValueStorage.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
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
  const dispatch = useAppDispatch();
  const manager = useRef<PopoverManagerHandle>(null);
  const showOnce = useEffectEvent(() => {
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
  useEffect(() => showOnce(), []);
  return <PopoverManager ref={manager} />;
}
