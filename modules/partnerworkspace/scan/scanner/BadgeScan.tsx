/*
 * Wraps `QRScan` so that the text read becomes a badge before it reaches the caller. Only `onData`
 * is replaced; the other handlers pass through unchanged.
 */
import { type BadgeInfo, getBadgeInfo } from '#app/data/badgeInfo.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { QRScan, type QRScanProps } from './QRScan.tsx';
import { QRScanSteps, type ScanHandlers } from './scanTypes.ts';

interface BadgeScanProps extends Omit<QRScanProps<BadgeInfo>, 'transformHandlers'> {
  expectedEventId?: string;
}

/** A scanner that reports badges, and refuses those of other events. */
export function BadgeScan({ expectedEventId = '', ...props }: BadgeScanProps) {
  const transformHandlers = (handlers: ScanHandlers<BadgeInfo>): ScanHandlers => ({
    ...handlers,
    onData(text, mode) {
      // An empty text is dropped without a call to either handler.
      if (!text) return;
      const badge = getBadgeInfo(text, expectedEventId);
      // The check needs both ids: a badge without an `eventId` is accepted, as is any badge when
      // no event is expected.
      if (expectedEventId && 'eventId' in badge && !sameId(badge.eventId, expectedEventId)) {
        const data = `invalid event : ${badge.eventId}`;
        handlers.onError({ data, step: QRScanSteps.scan, mode, isOtherEvent: true });
      } else {
        handlers.onData(badge, mode);
      }
    },
  });
  return <QRScan {...props} transformHandlers={transformHandlers} />;
}
