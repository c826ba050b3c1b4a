/** A text in both languages of the demo event. */
export interface Bag {
  en: string;
  fr: string;
}

export const bag = (en: string, fr: string): Bag => ({ en, fr });

/** A text that is the same in both languages. */
export const same = (text: string): Bag => ({ en: text, fr: text });

export const joined = (bags: Bag[], separator: string): Bag => ({
  en: bags.map((text) => text.en).join(separator),
  fr: bags.map((text) => text.fr).join(separator),
});

export const escapeXml = (text: string) =>
  text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;').replace(/"/g, '&quot;');
