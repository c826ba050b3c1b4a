import { type ChangeEvent, type RefObject, useEffect, useEffectEvent, useRef } from 'react';

/** In English, three digits after a comma mean thousands. */
const isGrouped = (text: string, language: string | undefined) =>
  language === 'en' && /^-?[1-9]\d*[,.]\d{3}$/.test(text);

/** A typed or pasted number as a number input takes it. Browsers just drop the separators of other languages. */
export function typedNumber(text: string, language: string | undefined): string {
  const digits = text.replace(/[\s'’\p{Cf}]/gu, '');
  const separators = digits.replace(/[^.,]/g, '');
  const last = separators.at(-1);
  if (!last) return digits;
  const isRepeated = separators.length > 1 && separators === last.repeat(separators.length);
  if (isRepeated || (last === ',' && isGrouped(digits, language))) return digits.replaceAll(last, '');
  const [, whole = '', decimals = ''] = /^(.*)[.,](.*)$/.exec(digits) ?? [];
  return `${whole.replace(/[.,]/g, '')}.${decimals}`;
}

/** Puts texts into a number input as `typedNumber` reads them. `onChange` gets the input's value. */
export function useTypedNumber(
  input: RefObject<HTMLInputElement | null>,
  language: string | undefined,
  onChange: (text: string) => void,
) {
  const hasComma = useRef(false);
  const convert = useEffectEvent((event: InputEvent) => {
    const { data } = event;
    if (!data) return;
    const text = typedNumber(data, language);
    if (text !== data) {
      event.preventDefault();
      // The only way to insert a text at the caret, which number inputs don't tell.
      document.execCommand('insertText', false, text);
    }
    if (/[.,]/.test(data)) hasComma.current = data === ',';
  });
  useEffect(() => {
    const element = input.current;
    const listen = (event: InputEvent) => convert(event);
    element?.addEventListener('beforeinput', listen);
    return () => element?.removeEventListener('beforeinput', listen);
  }, [input]);
  return ({ target: { value } }: ChangeEvent<HTMLInputElement>) =>
    onChange(hasComma.current && isGrouped(value, language) ? value.replace('.', '') : value);
}
