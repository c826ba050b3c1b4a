import { cssUrl } from '#app/helpers/utils.ts';
import type { FileReference } from '#app/types/records.ts';
import type { ValueConverter } from '#app/types/templates.ts';

/** Small named functions that templates apply to the values of an item. */

type Convert = (value: unknown, properties?: ValueConverter['properties']) => unknown;

// Bindings give a list of values, fields a single one.
const valuesOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [value]);

/** Makes an address of the joined values, and none of nothing. */
const addressOf =
  (write: (text: string) => string): Convert =>
  (value) => {
    const text = valuesOf(value).join('');
    return text ? write(text) : undefined;
  };

const converters = new Map<string, Convert>([
  ['mailto', addressOf((address) => `mailto:${address}`)],
  ['tel', addressOf((number) => `tel:${number}`)],
  ['cssurl', addressOf(cssUrl)],
  [
    'cssimagefileurl',
    (value) => {
      const [file] = valuesOf(value) as (FileReference | null | undefined)[];
      return file?.url ? cssUrl(file.url) : undefined;
    },
  ],
]);

export function registerConverter(type: string, convert: Convert): void {
  converters.set(type, convert);
}

export const getConverter = (type: string): Convert | undefined => converters.get(type);

export function processConverters(
  value: unknown,
  steps: readonly ValueConverter[] | null | undefined,
): unknown {
  return (steps ?? []).reduce((result, { type, properties }) => {
    const convert = getConverter(type);
    return convert ? convert(result, properties) : result;
  }, value);
}
