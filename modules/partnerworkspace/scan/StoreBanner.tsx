/*
 * Renders a closable banner with links to the app stores that the event configures. It stays
 * hidden inside the shell, without any store link, or once it has been closed. Closing sets the
 * state, which hides it now, and writes a flag to storage, which hides it at later mounts. The
 * phone system narrows the stores, and the language selects their pictures.
 */
import './StoreBanner.css';
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { readText, writeText } from '#app/helpers/storage/keyValueStorage.ts';
import { safeExternalUrl } from '#app/helpers/urls/urls.ts';
import { getPhoneSystem } from '#app/platform/device.ts';
import { isInShell } from '#app/platform/shell.ts';
import type { EventState } from '#app/types/state.ts';
import appStoreEn from './pictures/app-store-en.svg';
import appStoreFr from './pictures/app-store-fr.svg';
import googlePlayEn from './pictures/googleplay-en.svg';
import googlePlayFr from './pictures/googleplay-fr.svg';

const stores = [
  { link: 'appleStore', system: 'ios', pictures: { en: appStoreEn, fr: appStoreFr }, name: 'App Store' },
  {
    link: 'playStore',
    system: 'android',
    pictures: { en: googlePlayEn, fr: googlePlayFr },
    name: 'Google Play',
  },
] as const;

/** Suggests the phone app in a browser, until the user closes it. */
export function StoreBanner({ event }: { event: EventState }) {
  const { i18n, translate } = useI18nResource();
  // The event id is part of the key, so closing the banner for one event does not close it for
  // another.
  const closedKey = `${event.eventid}scans-closeappbanner`;
  // Storage is read when the component mounts, not at each render. The presence of a text counts,
  // whatever it says.
  const [isClosed, setClosed] = useState(() => readText(closedKey) !== undefined);
  const links = event.detail?.configuration?.companion?.appStores;
  if (isClosed || isInShell() || !(links?.appleStore || links?.playStore)) return null;

  // Pictures exist in two languages; those other than French fall back to English.
  const language = i18n.currentLanguageCode === 'fr' ? 'fr' : 'en';
  const phoneSystem = getPhoneSystem();
  function closeAppBanner() {
    setClosed(true);
    writeText(closedKey, 'true');
  }
  return (
    <aside className="appbanner bloc-lightbg">
      <AppTextLabel component="p" i18n="partnerscan.appbannermessage" />
      <button
        type="button"
        className="iconbtn"
        aria-label={translate('actions.close')}
        onClick={closeAppBanner}
      >
        <i className="velmar-dialog-cancel" />
      </button>
      <div className="stores">
        {stores.map(({ link, system, pictures, name }) => {
          // With an unknown phone system, each store is compared with itself, so both qualify. On
          // `ios`, the `android` entry gives false and renders nothing. A store without a usable
          // link is left out as well.
          const url = (phoneSystem ?? system) === system && safeExternalUrl(links[link]);
          return (
            url && (
              <a key={link} className="store" href={url} target="_blank" rel="noopener noreferrer">
                <img src={pictures[language]} alt={name} width={135} height={40} />
              </a>
            )
          );
        })}
      </div>
    </aside>
  );
}
