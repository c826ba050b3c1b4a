import { cssUrl } from '#app/helpers/utils.ts';
import type { FileReference } from '#app/types/records.ts';
import type { ValueConverter } from '#app/types/templates.ts';

/** Small named functions that templates apply to the values of an item. */

type Convert = (value: unknown, properties?: ValueConverter['properties']) => unknown;

// Bindings pass a list of values, fields a single value.
const valuesOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [value]);

/** Creates a converter that formats the joined values as a URL, or returns undefined if they are empty. */
const urlConverter =
  (format: (text: string) => string): Convert =>
  (value) => {
    const text = valuesOf(value).join('');
    return text ? format(text) : undefined;
  };

const converters = new Map<string, Convert>([
  ['mailto', urlConverter((address) => `mailto:${address}`)],
  ['tel', urlConverter((number) => `tel:${number}`)],
  ['cssurl', urlConverter(cssUrl)],
  [
    'cssimagefileurl',
    (value) => {
      const [file] = valuesOf(value) as (FileReference | null | undefined)[];
      return file?.url ? cssUrl(file.url) : undefined;
    },
  ],
]);

/** @public Other builds add converters for their templates. */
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
