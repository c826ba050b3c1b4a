/** Short forms for the pieces of which every template is made. */
import type { Template } from '../../model.ts';
import { guid } from '../random.ts';
import type { Bag } from '../text.ts';

export type Config = Record<string, unknown>;

/** What a node shows: an element or a registered part, with its own nodes inside. */
export interface Node extends Config {
  type: string;
  blocs?: Node[];
}

export const field = (name: string, more: Config = {}) => ({ name, ...more });

export const node = (type: string, className: string, more: Config = {}): Node => ({
  type,
  className,
  ...more,
});

/** An element that shows one member of the item, and nothing when the item has none. */
export const shown = (type: string, className: string, name: string, more: Config = {}): Node =>
  node(type, className, { showIf: [name], fields: [field(name, more)] });

export const group = (type: string, className: string, blocs: Node[], more: Config = {}): Node =>
  node(type, className, { ...more, blocs });

/** An element with a picture of the item as its background. */
export const background = (className: string, name: string): Node =>
  node('div', className, {
    // Where the box isn't quite the picture's shape, its other end would show as a line.
    style: { backgroundRepeat: 'no-repeat' },
    bindings: [
      { fields: [{ name }], converters: [{ type: 'cssimagefileurl' }], target: 'style.backgroundImage' },
    ],
  });

/** An image whose address the item holds; a picture that stands for words needs the member with the words. */
export const image = (className: string, name: string, words?: string): Node =>
  node('img', className, {
    showIf: [name],
    bindings: [
      { fields: [{ name }], target: 'src' },
      ...(words ? [{ fields: [{ name: words }], target: 'alt' }] : []),
    ],
  });

export interface Content extends Config {
  id: string;
  type: string;
}

export const content = (id: string, type: string, properties: Config, more: Config = {}): Content => ({
  id,
  type,
  properties,
  ...more,
});

export const header = (title: Bag, more: Record<string, Bag> = {}) => ({ header: { title, ...more } });

export const action = (label: Bag, link: Config, isSecondary = true) => ({
  label,
  link,
  displayOptions: { isSecondary },
});

export interface Bloc extends Config {
  id: string;
  content: Content[];
}

export const bloc = (id: string, contents: Content[], more: Config = {}): Bloc => ({
  id,
  content: contents,
  ...more,
});

/** Makes the templates of one event or website. */
export const templatesOf =
  (owner: string, validFrom: string) =>
  (application: string, contentType: string, tinyUrl: string, config: Config): Template => ({
    id: guid(`template:${owner}:${application}:${contentType}:${tinyUrl}`),
    application,
    contentType,
    tinyUrl,
    state: 'published',
    validFrom,
    config,
  });
