import { getLogger } from '#app/helpers/logging.ts';
import type { NfcTag } from './plugins.ts';
import { plugin } from './shell.ts';

/** The text of a tag's first record: a status byte, a language code, then the text. */
export function readTagText(tag: NfcTag): string {
  const [status = 0, ...rest] = Array.from(tag.ndefMessage[0]?.payload ?? []);
  const languageLength = status & 0x3f;
  const encoding = status & 0x80 ? 'utf-16be' : 'utf-8';
  return new TextDecoder(encoding).decode(new Uint8Array(rest.slice(languageLength)));
}

/** Calls `onText` for each tag held to the device. Returns a function that stops listening. */
export function watchTags(onText: (text: string) => void): () => void {
  const nfc = plugin('nfc');
  if (!nfc) return () => {};
  const logger = getLogger('Badge');
  let isWatching = true;

  const listener = (tag: NfcTag) => {
    const text = readTagText(tag);
    if (isWatching && text) onText(text);
  };
  const stopListening = () =>
    nfc.removeNdefListener(listener).catch((error) => logger.warn('cannot remove the NFC listener', error));

  nfc
    .isEnabled()
    .catch(() => false)
    .then(async (isEnabled) => {
      if (!isEnabled) return logger.warn('NFC UNAVAILABLE');
      await nfc.addNdefListener(listener);
      if (!isWatching) await stopListening();
    })
    .catch((error) => logger.error("NFC ERROR: CAN'T ADD LISTENER", error));

  return () => {
    isWatching = false;
    stopListening();
  };
}
