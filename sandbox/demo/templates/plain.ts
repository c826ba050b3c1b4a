/** The templates of an organiser who starts plain: a theme of base colours, and neither classes nor style sheets. */
import type { Template } from '../../model.ts';
import type { Branding } from '../branding.ts';
import { bag } from '../text.ts';
import { longDate, timeFormat } from './items.ts';
import { type Config, field } from './parts.ts';

/**
 * Turns a full set of templates into a version without classes or style sheets. plainTemplates
 * copies each template and picks one of three configs: the theme built from the branding, a ready
 * item template found by its tinyUrl, or the original config passed through withoutStyles. That
 * last path walks the whole config, where plainNode swaps pictures and link rows for parts that
 * need no style sheet, and drops the styling keys. The id 'morning' ties the theme to this walk,
 * since it is the only preset name that survives.
 */
interface PlainNode extends Config {
  type: string;
  blocs?: PlainNode[];
}

export const plain = (type: string, more: Config = {}): PlainNode => ({ type, ...more });

/** An element that shows properties of the item, or nothing when the first one is empty. */
export const plainField = (type: string, ...names: string[]): PlainNode =>
  plain(type, { showIf: names.slice(0, 1), fields: names.map((name) => field(name)) });

export const plainCard = (...blocs: PlainNode[]): PlainNode => plain('div', { isCard: true, blocs });

/**
 * Copies the node and replaces any blocStyle it already had, so an accent cannot also be muted.
 */
const muted = (node: PlainNode): PlainNode => ({ ...node, blocStyle: 'lighttext' });

const start = 'timeslots[0].startDate';

const sessionItem: Config = {
  itemsLayout: { default: 'col1', M: 'col2' },
  template: plainCard(
    plain('p', {
      showIf: [start],
      blocStyle: 'accent',
      fields: [field(start, { dateFormat: `${longDate}, ${timeFormat}` })],
    }),
    plainField('h3', 'title'),
    muted(plainField('p', 'timeslots[0].room.name')),
  ),
};

/**
 * Keyed by tinyUrl. These configs go out as they stand, without passing through withoutStyles, so
 * they must not contain classes or customCSS themselves. The three session lists share one object.
 */
const itemTemplates: Record<string, Config> = {
  sessionitem: sessionItem,
  sessionofday: sessionItem,
  sessioncard: sessionItem,
  speakeritem: {
    itemsLayout: { default: 'col2', S: 'col4' },
    template: plain('div', {
      blocs: [
        plain('ItemTemplateUserPicture', {
          fields: [field('photo')],
          customfields: [field('firstname'), field('lastname')],
        }),
        plainField('h3', 'firstname', 'lastname'),
        muted(plainField('p', 'jobTitle')),
      ],
    }),
  },
  exhibitoritem: {
    itemsLayout: { default: 'col1', S: 'col2', L: 'col3' },
    template: plainCard(
      plain('ItemTemplateLogoPicture', { fields: [field('logo')], customfields: [field('name')] }),
      plainField('h3', 'name'),
      muted(plainField('p', 'tagline')),
    ),
  },
  wallmessage: {
    template: plain('div', {
      blocs: [plain('EventMessageText'), muted(plainField('p', 'person.firstname', 'person.lastname'))],
    }),
  },
  eventmessageitem: {
    itemsLayout: { default: 'col1', S: 'col2' },
    template: plainCard(
      plain('ItemTemplateUserPicture', {
        fields: [field('person.photo')],
        customfields: [field('person.firstname'), field('person.lastname')],
      }),
      plain('EventMessageText'),
      muted(plainField('p', 'person.firstname', 'person.lastname')),
      plain('EventMessageItemAction'),
    ),
  },
  eventthemeitem: {
    itemsLayout: { default: 'col1', S: 'col3' },
    template: plainCard(
      plain('ItemTemplatePicture', { fields: [field('picture')], customfields: [field('title')] }),
      plainField('p', 'description'),
    ),
  },
};

const background = '#171425';
const lavender = '#c3a6ff';

const night = {
  style: { backgroundColor: background, color: '#f5f2fc' },
  colors: { bgColor: background, accentColor: lavender },
  accent: { color: lavender },
  accentBg: { backgroundColor: lavender, color: background },
};

/**
 * Spread into blocThemes after its id and name, so it must not have keys with those names.
 */
const morning = {
  style: { backgroundColor: '#f3ecdd', color: '#2a2140' },
  colors: { accentColor: '#6a3fb5' },
  accent: { color: '#6a3fb5' },
  accentBg: { backgroundColor: '#6a3fb5', color: '#ffffff' },
};

const plainVisualConfiguration = ({ whiteLogo }: Branding): Config => ({
  global: { eventLogo: whiteLogo.url },
  defaultTheme: night,
  blocThemes: [{ id: 'morning', name: 'Morning', ...morning }],
  appHeader: { ...night, logo: whiteLogo.url },
  appMenu: night,
  appFooter: night,
});

/** Pictures whose size only a style sheet sets become parts that have one by themselves, and rows of links a list. */
function plainNode({ type, className, blocs, bindings, showIf }: Config): PlainNode | undefined {
  // Needs a bindings array whose first entry is the source, the order in which `image` builds it.
  // The binding for the alternative text is dropped; showIf stays, so an item without a picture
  // still gets no part.
  if (type === 'img') {
    const [source] = bindings as { fields: unknown }[];
    const part = /logo/.test(String(className)) ? 'ItemTemplateLogoPicture' : 'ItemTemplatePicture';
    return plain(part, { fields: source?.fields, showIf });
  }
  if (className === 'detail-links') {
    // The condition of a link is repeated on its list item, or a hidden link would leave an empty
    // item behind.
    return plain('ul', {
      blocs: (blocs as PlainNode[]).map((link) => plain('li', { blocs: [link], showIf: link.showIf })),
    });
  }
  // The space matters: `picture` puts its own class first, then a space, even when the extra class
  // is empty.
  if (!/^picture /.test(String(className))) return undefined;
  const [image, substitute] = blocs as { bindings?: { fields: unknown }[]; customfields?: unknown }[];
  // Only a substitute with customfields, such as the initials of `portrait`, makes a user picture.
  // For "person." the result has the field person.photo.url and the customfields person.firstname
  // and person.lastname.
  const { customfields } = substitute ?? {};
  return plain(customfields ? 'ItemTemplateUserPicture' : 'ItemTemplatePicture', {
    fields: image?.bindings?.[0]?.fields,
    customfields,
  });
}

/** Classes that name an icon or a bloc's display are no styling. */
const isName = (value: unknown) => /^(velmar-|alternate$)/.test(String(value));

/**
 * The replacer runs on a parent before its children, so a node from plainNode is walked in turn
 * and its links lose their classes too. Returning undefined drops a key, and parsing the string
 * gives a deep copy that leaves the input untouched.
 */
const withoutStyles = (config: Config): Config =>
  JSON.parse(
    JSON.stringify(config, (key, value: unknown) => {
      if (value && typeof value === 'object') return plainNode(value as Config) ?? value;
      if (key === 'className') return isName(value) ? value : undefined;
      // Other presets name themes that plainVisualConfiguration does not define.
      if (key === 'themePreset' || key === 'footerTheme') return value === 'morning' ? value : undefined;
      return key === 'customCSS' || key === 'fullsize' ? undefined : value;
    }),
  );

export const plainTemplates = (templates: Template[], branding: Branding): Template[] =>
  templates.map((template) => {
    const { contentType, tinyUrl, config } = template;
    if (tinyUrl === 'visualconfig') return { ...template, config: plainVisualConfiguration(branding) };
    const own = contentType === 'template' ? itemTemplates[tinyUrl] : undefined;
    return { ...template, config: own ?? withoutStyles(config as Config) };
  });

export const plainText = (type: string, en: string, fr: string): PlainNode =>
  plain(type, { fields: [{ text: bag(en, fr) }] });
