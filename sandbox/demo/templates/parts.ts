/** Builders for the parts that templates are made of. */
import type { VisibilityRules } from '#app/types/templates.ts';
import type { Template } from '../../model.ts';
import { guid } from '../random.ts';
import type { Bag } from '../text.ts';

export type Config = Record<string, unknown>;

/** A node of an item template: an element or a registered part, with its children. */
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

/** An element with a fixed text. */
export const textNode = (type: string, className: string, text: Bag, more: Config = {}): Node =>
  node(type, className, { fields: [{ text }], ...more });

/** An element that renders one property of the item, or nothing if the property is empty. */
export const optionalField = (type: string, className: string, name: string, more: Config = {}): Node =>
  node(type, className, { showIf: [name], fields: [field(name, more)] });

export const group = (type: string, className: string, blocs: Node[], more: Config = {}): Node =>
  node(type, className, { ...more, blocs });

/** An image whose URL is in the property `name`; `alt` names the property with its alternative text. */
export const image = (className: string, name: string, alt?: string): Node =>
  node('img', className, {
    showIf: [name],
    bindings: [
      { fields: [{ name }], target: 'src' },
      ...(alt ? [{ fields: [{ name: alt }], target: 'alt' }] : []),
    ],
  });

/** Fills its box with a picture, or with `substitute` if the item has none or it cannot load. Needs `pictureStyle`. */
export const picture = (className: string, name: string, substitute: Node, alt?: string): Node =>
  group('div', `picture ${className}`, [image('', name, alt), substitute], {
    properties: { 'aria-hidden': !alt },
  });

const initials = (person: string): Node =>
  node('ItemTemplatePicture', 'initials', {
    properties: { showTextAsInitials: true },
    customfields: [{ name: `${person}firstname` }, { name: `${person}lastname` }],
  });

/** A person's photo or initials. `person` is the path of the person in the item, such as "person.". */
export const portrait = (className: string, person = ''): Node =>
  picture(className, `${person}photo.url`, initials(person));

export const icon = (name: string): Node => node('i', `velmar-${name}`);

export const pictureStyle = `##contentid .picture { display: grid; place-items: center; overflow: hidden; background: #ece8de; color: #5a5f6b; font-size: 1.5rem; font-weight: 700; }
##contentid .picture > * { grid-area: 1 / 1; }
##contentid .picture > img { width: 100%; height: 100%; object-fit: cover; }
##contentid .picture > img[data-failed], ##contentid .picture > img:not([data-failed]) + * { visibility: hidden; }`;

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

export const page = (title: Bag, blocs: Bloc[], more: Config = {}): Config => ({
  metadata: { title },
  blocs,
  ...more,
});

/** A left-aligned bloc header. */
export const titled = (title: Bag, more?: Record<string, Bag>): Config => ({
  ...header(title, more),
  layout: { align: 'left' },
});

export const menuEntry = (
  label: Bag,
  icon: string,
  link: Config,
  more: Config & Pick<VisibilityRules, 'showIf'> = {},
): Config => ({
  label,
  icon: { className: `velmar-${icon}` },
  link,
  ...more,
});

/** Shows an entry only to members of an exhibitor's team. */
export const forExhibitors: Pick<VisibilityRules, 'showIf'> = {
  showIf: [{ name: 'user.exhibitorAccounts.length', op: 'gt', val: 0 }],
};
