import './BadgeQRCode.css';
import { QRCode } from '#app/components/content/QRCode.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { badgeLink } from '#app/data/badgeInfo.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';

/** The signed-in user's badge link as a QR code. The canvas is empty for a visitor or a user without a badge. */
export function BadgeQRCode({ size }: { size?: number }) {
  const { translate } = useI18nResource();
  const eventId = useAppSelector(({ event }) => event.eventid);
  const badgeId = useAppSelector(({ user }) => user.currentUser?.detail?.badgeId);
  const link = eventId && badgeId ? badgeLink(eventId, badgeId) : undefined;
  return (
    <div className="qrcode-container">
      <QRCode className="qrcode" text={link} label={translate('person.badge')} size={size} />
    </div>
  );
}
