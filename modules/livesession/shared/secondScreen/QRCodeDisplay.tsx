import { QRCode } from '#app/components/content/QRCode.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { liveUrl } from '../liveUrl.ts';
import type { StepContentItem } from '../stepDocuments.ts';

/** Encodes the item's own text, or else the URL at which attendees join the live, each in their own language. */
export function QRCodeDisplay({
  livesessionid,
  displayBloc,
}: {
  livesessionid: string;
  displayBloc?: StepContentItem;
}) {
  const { translate } = useI18nResource();
  const computedUrl = useAppSelector(({ event }) => event.detail?.computedUrl);
  const urlservice = useInjected('urlservice');
  const own = displayBloc?.config?.text;
  const text =
    (typeof own === 'string' && own) || liveUrl('attendee', livesessionid, urlservice, computedUrl, true);
  return (
    <div className="liveqrcode">
      <QRCode text={text} label={translate('livesession.qrcode', { text })} size={1024} />
    </div>
  );
}
