import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { type BadgeInfo, getBadgeInfo } from '#app/data/badgeInfo.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { EventState, PopoverManagerHandle } from '#app/types/state.ts';
import { BadgeScan } from './scanner/BadgeScan.tsx';
import { NFCPortal } from './scanner/NFCPortal.tsx';
import { QRScanManager } from './scanner/QRScanManager.ts';
import { QRScanSteps, type ScanHandle } from './scanner/scanTypes.ts';

const logger = getLogger('Badge');

/** In milliseconds. */
const outOfSight = 2000;

/** Reads the event's kind of badge, QR code or NFC tag. The caller renders `scanner`. */
export function useBadgeScanner(
  event: EventState,
  popovermgr: PopoverManagerHandle,
  onBadge: (code: string) => void,
): { scanBadge(): void; scanner: ReactNode } {
  const { translate } = useI18nResource();
  const eventId = event.eventid ?? '';
  const usesQrCodes = (event.detail?.configuration?.userPresence?.badgeType || 'qrcode') === 'qrcode';
  const [manager] = useState(() => new QRScanManager<BadgeInfo>());
  const [isActive, setActive] = useState(false);
  const running = useRef<ScanHandle>(null);
  useEffect(() => () => running.current?.dispose(), []);

  // A point-of-sale scan keeps running while the user picks another exhibitor.
  const latestOnBadge = useRef(onBadge);
  useEffect(() => {
    latestOnBadge.current = onBadge;
  });

  function report(badge: BadgeInfo) {
    logger.debug('badge read', badge);
    latestOnBadge.current('badgeId' in badge ? badge.badgeId : badge.badgeRef);
  }

  function close() {
    setActive(false);
    running.current?.dispose();
  }

  const lastFailure = useRef({ textKey: '', time: 0 });
  /** The camera reports a badge at every frame: it is told once, until it has been out of sight. */
  function tell(textKey: string) {
    const last = lastFailure.current;
    const time = Date.now();
    lastFailure.current = { textKey, time };
    if (last.textKey !== textKey || time - last.time > outOfSight) renderToast(translate(textKey), 'error');
  }

  function scanQrCode() {
    running.current?.dispose();
    setActive(true);
    running.current = manager.start({
      onData: report,
      onCanceled: () => logger.debug('canceled'),
      onError(error) {
        logger.error('qrcode scan error', error);
        if (error.step !== QRScanSteps.stop) {
          tell(error.isOtherEvent ? 'partnerscan.otherevent' : 'partnerscan.nocamera');
        }
        // Without a camera the layer would cover the app, with no button to close it.
        if (error.step === QRScanSteps.init) close();
      },
    });
  }

  function scanTag() {
    popovermgr
      .modalPortal(NFCPortal, { shouldImplementReader: true, classNames: 'exhibitor-app' })
      .then((text) => text && report(getBadgeInfo(text, eventId, true)));
  }

  return {
    scanBadge: usesQrCodes ? scanQrCode : scanTag,
    scanner: usesQrCodes && (
      <BadgeScan manager={manager} isActive={isActive} expectedEventId={eventId} close={close} />
    ),
  };
}
