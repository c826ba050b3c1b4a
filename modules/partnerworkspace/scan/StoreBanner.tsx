import './StoreBanner.css';
import { useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { appFile } from '#app/helpers/appFile.ts';
import { readText, writeText } from '#app/helpers/storage/keyValueStorage.ts';
import { safeExternalUrl } from '#app/helpers/urls.ts';
import { getPhoneSystem } from '#app/platform/device.ts';
import type { EventState } from '#app/types/state.ts';

const stores = [
  { link: 'appleStore', system: 'ios', picture: 'app-store', name: 'App Store' },
  { link: 'playStore', system: 'android', picture: 'googleplay', name: 'Google Play' },
] as const;

/** Suggests the phone app, until the user closes it. */
export function StoreBanner({ event }: { event: EventState }) {
  const { i18n, translate } = useI18nResource();
  const closedKey = `${event.eventid}scans-closeappbanner`;
  const [isClosed, setClosed] = useState(() => readText(closedKey) !== undefined);
  const links = event.detail?.configuration?.companion?.appStores;
  if (isClosed || !(links?.appleStore || links?.playStore)) return null;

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
        {stores.map(({ link, system, picture, name }) => {
          const url = (phoneSystem ?? system) === system && safeExternalUrl(links[link]);
          return (
            url && (
              <a key={link} className="store" href={url} target="_blank" rel="noopener noreferrer">
                <img
                  src={appFile(`assets/images/store/${picture}-${language}.svg`)}
                  alt={name}
                  width={135}
                  height={40}
                />
              </a>
            )
          );
        })}
      </div>
    </aside>
  );
}
