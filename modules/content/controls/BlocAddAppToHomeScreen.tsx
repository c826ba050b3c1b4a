/*
 * Offers an install button whose popup moves through three states: a press takes it from collapsed
 * to opening, a timer from there to expanded, and closing back to collapsed. The detected phone
 * system selects both the popup's variant and its instructions, because the properties hold one
 * text per system under that system's name.
 */
import { type MouseEvent, useEffect, useState } from 'react';
import { claimClick } from '#app/components/controls/claimClick.ts';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import { getPhoneSystem } from '#app/platform/device.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { HomeScreenPopup } from './HomeScreenPopup.tsx';

interface AddAppToHomeScreenProperties {
  buttonLabel?: LanguageBag;
  ios?: LanguageBag;
  android?: LanguageBag;
}

/** The bloc usually sits in the app menu, which slides away before the popup shows. */
const menuCloseDelay = 400;

/** A button that explains how to install the web app. Only a phone's browser shows it. */
export function BlocAddAppToHomeScreen({ template }: BlocContentProps<AddAppToHomeScreenProperties>) {
  const dispatch = useAppDispatch();
  const [popup, setPopup] = useState<'collapsed' | 'opening' | 'expanded'>('collapsed');
  useEffect(() => {
    // The timer runs in the "opening" state alone. Its cleanup cancels it on unmount, so the state
    // is not set afterwards.
    if (popup !== 'opening') return undefined;
    const timer = setTimeout(() => setPopup('expanded'), menuCloseDelay);
    return () => clearTimeout(timer);
  }, [popup]);

  // This exit stands below the hooks, which must run in the same order on every render.
  const system = getPhoneSystem();
  if (!system || isInShell()) return <div className="empty" />;
  const open = (event: MouseEvent) => {
    claimClick(event);
    dispatch(metadataActions.showMenu(false));
    // A second press while opening leaves the state unchanged, so the 400 ms do not start over.
    setPopup('opening');
  };
  return (
    <div className="addToHomeScreen links-list">
      <button type="button" onClick={open}>
        <DynLabel i18n={template.properties?.buttonLabel} />
      </button>
      <HomeScreenPopup
        system={system}
        instructions={template.properties?.[system]}
        isExpanded={popup === 'expanded'}
        onClose={() => setPopup('collapsed')}
      />
    </div>
  );
}
