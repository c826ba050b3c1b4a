// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { openExternalLinksOutside } from '#app/platform/externalLinks.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { renderInEvent } from '#app/testing/fakePage.tsx';
import { click, textsOf } from '#app/testing/interactions.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import { ItemTemplate } from './ItemTemplate.tsx';
import type { ItemTemplateProps } from './itemTypes.ts';

/**
 * The item under test unless a test passes its own `data`. Several values are edge cases: `free`
 * is zero, `none` is an empty list, `markup` holds an entity and an event handler, `evil` is a
 * script URL broken up by white space, and the picture's URL contains a single quote.
 */
const session = {
  id: 's1',
  title: { en: 'Opening', fr: 'Ouverture' },
  kind: 'talk',
  seats: 12,
  free: 0,
  tags: ['a'],
  none: [],
  markup: 'Tom &amp; <b onclick="steal()">Jerry</b>',
  timeslots: [{ startDate: '2026-06-12T09:30:00', room: { name: 'Agora' } }],
  site: 'https://demo.test/a',
  evil: ' java\nscript:steal()',
  picture: { url: "https://demo.test/a'b.png" },
  mails: 'a@demo.test',
};

/**
 * `kind` clashes on purpose with the `kind` of `session`: 'shown' here, 'talk' there. A result
 * therefore tells which of the two objects was read. The cast allows a context with just the
 * properties these tests need.
 */
const datacontext = { kind: 'shown', isApp: false, event: { city: 'Nantes' } } as unknown as PageDataContext;

const node = (type: string, more: Partial<ItemTemplateNode> = {}): ItemTemplateNode => ({ type, ...more });

/**
 * Renders a template for `session`. `props` are spread last, so a test can replace the data or the
 * data context as well as add links and handlers. The returned history shows where a click has
 * led.
 */
async function renderTemplate(template: ItemTemplateNode, props: Partial<ItemTemplateProps> = {}) {
  const history = await renderInEvent(openEvent([]), () => (
    <ItemTemplate template={template} data={session} datacontext={datacontext} {...props} />
  ));
  // This takes the first div of the body, so `element` is null when the root node renders nothing,
  // which is what the `showIf` test relies on.
  const element = document.querySelector('body > div')?.firstElementChild as HTMLElement | null;
  return { element, history };
}

// Plain names in `showIf` must all have a non-empty value: `seats` is 12, but together with the
// missing `nothing` the node stays hidden. Zero and an empty list count as empty.
it.each([
  ['a non-empty property of the item', ['seats', 'tags'], true],
  ['a property of the data context', ['event.city'], true],
  ['zero', ['free'], false],
  ['an empty list', ['none'], false],
  ['one of several that is missing', ['seats', 'nothing'], false],
  // On a name clash, conditions read the item and property names read the data context.
  ['a condition on the item', [{ name: 'kind', op: 'eq', val: 'talk' }], true],
  ['a condition that fails', [{ name: 'kind', op: 'eq', val: 'shown' }], false],
])('evaluates showIf with %s', async (_name, showIf, isShown) => {
  const { element } = await renderTemplate(node('p', { showIf }));
  expect(Boolean(element)).toBe(isShown);
});

// `markup` reads "Tom & Jerry", 11 characters. Its first 8, "Tom & Je", end within a word, so the
// text is cut back to "Tom &" before the dots are added. `seats` alone would give 12, but a static
// `text` takes precedence over the named property.
it.each([
  ['a text per language', { name: 'title' }, 'Opening'],
  ['a number', { name: 'seats' }, '12'],
  ['zero', { name: 'free' }, ''],
  ['nothing for records', { name: 'timeslots' }, ''],
  ['a date in a pattern', { name: 'timeslots[0].startDate', dateFormat: { en: 'h:mm A' } }, '9:30 AM'],
  ['no date for an unset one', { name: 'unset', dateFormat: 'LL' }, ''],
  ['no date', { name: 'nothing', dateFormat: 'LL' }, ''],
  ['a text truncated at a space', { name: 'markup', maxLength: 8 }, 'Tom &...'],
  ['a static text', { text: { en: 'Room' }, name: 'seats' }, 'Room'],
  ['a property of the data context', { name: 'event.city', fromcontext: true }, 'Nantes'],
  ['a converted value', { name: 'mails', converters: [{ type: 'mailto' }] }, 'mailto:a@demo.test'],
])('renders %s', async (_name, field, text) => {
  const { element } = await renderTemplate(node('p', { fields: [field] }));
  expect(element?.textContent).toBe(text);
});

// Length is judged by what is read, not by the markup: the last case has its 30 characters in the
// `href`, while the visible word is "Tom".
it.each([
  ['short words', 'Tom & Jerry', ''],
  ['a long word', `At ${'x'.repeat(30)}`, 'anywhere'],
  ['a long word in markup', `<b>${'x'.repeat(30)}</b>`, 'anywhere'],
  ['markup around short words', `<a href="/${'x'.repeat(30)}">Tom</a>`, ''],
])('lets only a long word break anywhere: %s', async (_name, title, overflowWrap) => {
  const { element } = await renderTemplate(node('p', { fields: [{ name: 'title' }] }), {
    data: { title },
  });
  expect(element?.querySelector<HTMLElement>('.fieldtext')?.style.overflowWrap).toBe(overflowWrap);
});

// The `onclick` attribute is dropped, but the harmless `<b>` and the entity remain, so organisers'
// formatting survives.
it('sanitises the markup of a value', async () => {
  const { element } = await renderTemplate(node('p', { fields: [{ name: 'markup' }] }));
  expect(element?.querySelector('.fieldtext')?.innerHTML).toBe('Tom &amp; <b>Jerry</b>');
});

// At most 14 characters may be read. "Meet all of th" ends within a word and is cut back to "Meet
// all of", with the open tags closed again; the conditional comment doesn't count. "Été à
// <Nantes>" has exactly 14 characters once its entities are decoded, so it gets no dots, though
// its image is dropped. The Japanese text has no space to cut at and keeps 13 of its 16
// characters.
it.each([
  [
    '<!--[if mso]><i>Normal</i><![endif]--><p>Meet <b>all of the teams</b></p>',
    '<p>Meet <b>all of...</b></p>',
  ],
  [
    '<img src="/a.png"><p style="color: red">Été&nbsp;à &lt;Nantes></p>\n',
    '<p style="color: red;">Été&nbsp;à &lt;Nantes&gt;</p>\n',
  ],
  ['<p>\n東京で開催される年次総会のご案内</p>', '<p>\n東京で開催される年次総会の...</p>'],
])('shortens %s to what is read of it', async (text, expected) => {
  await renderTemplate(node('p', { fields: [{ name: 'text', maxLength: 14 }] }), { data: { text } });
  expect(document.querySelector('.fieldtext')?.innerHTML).toBe(expected);
});

it.each([
  ['<b>Own</b>', 'Own'],
  ['', 'Opening'],
])('prefers the html "%s" of a node to its fields unless it is empty', async (html, text) => {
  const { element } = await renderTemplate(node('p', { html, fields: [{ name: 'title' }] }));
  expect(element?.textContent).toBe(text);
});

it('combines classes from the template, the item and the page', async () => {
  // Both conditions would hold if the item were read too. The expected classes include `here` but
  // not `item`, because `seats` exists in the item alone and these conditions look at the data
  // context.
  const conditionalClasses = {
    here: [{ name: 'event.city', op: 'eq', val: 'Nantes' }],
    item: [{ name: 'seats', op: 'eq', val: 12 }],
  };
  // `kind` becomes "kind-shown" as the data context wins the name clash, `seats` is found in the
  // item and gives "12", and the zero of `free` gives no class.
  const dynamicClasses = [{ name: 'kind', prefix: 'kind-' }, { name: 'seats' }, { name: 'free' }];
  const { element } = await renderTemplate(
    node('div', {
      className: 'own',
      isCard: true,
      blocStyle: ['lightbg'],
      dynamicClasses,
      conditionalClasses,
    }),
    { className: 'given' },
  );
  expect(element?.className).toBe('given own kind-shown 12 here bloc-lightbg card');
});

// A script URL is refused for `href` and `src` even when white space splits its scheme. Event
// handlers and `srcDoc` can't be bound at all. `title` is a text per language, so its English
// value is expected.
it.each([
  ['a', 'href', 'site', 'https://demo.test/a'],
  ['a', 'href', 'evil', null],
  ['img', 'src', 'evil', null],
  ['div', 'title', 'title', 'Opening'],
  ['div', 'onClick', 'evil', null],
  ['iframe', 'srcDoc', 'markup', null],
])('on <%s>, binds the attribute %s to "%s"', async (type, target, name, value) => {
  const { element } = await renderTemplate(node(type, { bindings: [{ fields: [{ name }], target }] }));
  expect(element?.getAttribute(target)).toBe(value);
});

// A scheme such as `whatsapp:` is accepted when it stands in the template's own text, but not when
// it comes from the item's data.
it.each([
  [{ template: 'whatsapp://send?text={title}' }, 'whatsapp://send?text='],
  [{ fields: [{ name: 'app' }] }, null],
])('links to another app only if the template names it: %o', async (binding, start) => {
  const link = node('a', { bindings: [{ ...binding, target: 'href' }] });
  const { element } = await renderTemplate(link, { data: { app: 'whatsapp://send' } });
  // Without a `start`, `slice(0, undefined)` keeps the whole `href`, so any link at all fails the
  // comparison with null.
  expect(element?.getAttribute('href')?.slice(0, start?.length) ?? null).toBe(start);
});

// The quote in the URL must become %27, or it could end the quoted CSS string early. One template
// serves many items, so a picture written into its `style` object would carry over to the next
// item.
it('binds a picture to the style without mutating the template', async () => {
  const style = { color: 'red' };
  const converters = [{ type: 'cssimagefileurl' }];
  const bindings = [{ fields: [{ name: 'picture' }], converters, target: 'style.backgroundImage' }];
  const { element } = await renderTemplate(node('div', { style, bindings }));
  expect(element?.style.backgroundImage).toBe('url("https://demo.test/a%27b.png")');
  expect(style).toEqual({ color: 'red' });
});

it('links the root node, or the child nodes with useItemLink', async () => {
  const link = { target: 'session:s1' };
  const children = [node('h3', { className: 'title', useItemLink: true }), node('p', { className: 'text' })];
  await renderTemplate(node('div', { className: 'whole', blocs: [node('p')] }), { link });
  expect(document.querySelector('a.whole')?.getAttribute('href')).toBe('/demo/session/s1');
  // Removes the first render, whose anchor would otherwise be counted below.
  document.body.replaceChildren();

  // With `doNotApplyLink` the root stays a div and hands the link down. Of its two children, the
  // one with `useItemLink` becomes the anchor.
  const onClick = vi.fn();
  const { history } = await renderTemplate(node('div', { doNotApplyLink: true, blocs: children }), {
    link,
    onClick,
  });
  expect(document.querySelectorAll('a')).toHaveLength(1);
  await click('a.title');
  expect(history.location.pathname).toBe('/demo/session/s1');
  // `onClick` belongs to the root alone, so the click on the title both follows the title's link
  // and bubbles up to the handler.
  expect(onClick).toHaveBeenCalledExactlyOnceWith(session, expect.anything());
});

// An undefined `linkto` and a null one differ: undefined makes the clickable card a link for the
// keyboard, null says that the item leads nowhere. A path means that the item has a link
// elsewhere. The handler runs in all three cases.
it.each([
  ['is a link', undefined, 'link'],
  ['is no link if the item leads nowhere', null, null],
  ['is no link around the item’s own', '/demo/session/s1', null],
])('a card with onClick %s', async (_name, linkto, role) => {
  const onClick = vi.fn();
  const { element } = await renderTemplate(node('div', { doNotApplyLink: true }), { linkto, onClick });
  expect([element?.getAttribute('role'), element?.getAttribute('tabindex')]).toEqual([role, role && '0']);
  await act(async () => element?.click());
  expect(onClick).toHaveBeenCalledOnce();
});

// The card itself leads to the session. A real link in its text must not trigger that, so the path
// stays "/demo/". A link to "#" leads nowhere, and a filter link has no effect without
// `onFieldNavigation`, so those clicks count as clicks on the card.
it.each([
  ['a link in its text', '/demo/', { name: 'links' }, '[href^="https:"]'],
  ['a link to "#"', '/demo/session/s1', { name: 'links' }, '[href="#"]'],
  ['a filter, without a list', '/demo/session/s1', { name: 'kind', useLink: true }, '.fieldlink'],
])('on a linked card, a click on %s leads to %s', async (_name, path, field, selector) => {
  const data = { ...session, links: '<a href="https://demo.test/a">Site</a> <a href="#">More</a>' };
  const card = node('div', { fields: [field] });
  const { history } = await renderTemplate(card, { data, link: { target: 'session:s1' } });
  await click(selector);
  expect(history.location.pathname).toBe(path);
});

// An image can't contain children, so the node's `fields` must be ignored and the anchor has to go
// around it. `linkto` may be a function, which gets the item's data, here with the id "s1".
it('wraps a linked image in an anchor and keeps its alt text', async () => {
  const bindings = [
    { fields: [{ name: 'site' }], target: 'src' },
    { fields: [{ name: 'title' }], target: 'alt' },
  ];
  await renderTemplate(node('img', { fields: [{ name: 'title' }], bindings }), {
    linkto: ({ id }) => `/demo/session/${id}`,
  });
  const picture = document.querySelector('a[href="/demo/session/s1"] > img');
  expect(picture?.getAttribute('alt')).toBe('Opening');
  expect(picture?.getAttribute('loading')).toBe('lazy');
});

// Without a scheme, a browser would resolve "demo.test" as a path relative to the current page.
it('opens a website that is written without its scheme', async () => {
  const { element } = await renderTemplate(
    node('a', { bindings: [{ fields: [{ name: 'website' }], target: 'href' }] }),
    { data: { website: 'demo.test' } },
  );
  expect(element?.getAttribute('href')).toBe('https://demo.test');
});

it('marks an image for as long as it fails to load', async () => {
  await renderTemplate(node('img', { bindings: [{ fields: [{ name: 'site' }], target: 'src' }] }));
  const picture = document.querySelector('img')!;
  // The events are dispatched by hand because jsdom doesn't load images by default. An error
  // followed by a load stands for a picture that arrives at a later attempt.
  picture.dispatchEvent(new Event('error'));
  expect(picture.hasAttribute('data-failed')).toBe(true);
  picture.dispatchEvent(new Event('load'));
  expect(picture.hasAttribute('data-failed')).toBe(false);
});

it('opens external URLs in the system browser on a phone', async () => {
  const open = vi.fn();
  globalThis.phoneShell = { plugins: { systemBrowser: { open } } } as never;
  // The shell is a global, so it must be reset even if the test fails, or later tests would also
  // run as if on a phone.
  onTestFinished(() => {
    globalThis.phoneShell = undefined;
  });
  // The website's anchor lies within a card that is a link too. Its click must open the browser
  // once and not reach the card, so the path stays "/demo/".
  const site = node('a', { className: 'site', bindings: [{ fields: [{ name: 'site' }], target: 'href' }] });
  const { history } = await renderTemplate(node('div', { blocs: [site] }), {
    link: { target: 'session:s1' },
  });
  openExternalLinksOutside(history);
  await click('a.site');
  expect(open).toHaveBeenCalledExactlyOnceWith('https://demo.test/a');
  expect(history.location.pathname).toBe('/demo/');
});

it('applies the hover class', async () => {
  const { element } = await renderTemplate(node('div', { className: 'a', hover: { className: 'over' } }));
  // React derives its enter and leave handlers from the bubbling `pointerover` and `pointerout`
  // events. The related target lies outside the node, as when the pointer comes from or goes to
  // the rest of the page.
  const point = (type: string) =>
    act(async () =>
      element?.dispatchEvent(new MouseEvent(type, { bubbles: true, relatedTarget: document.body })),
    );
  await point('pointerover');
  expect(element?.className).toBe('a over');
  await point('pointerout');
  expect(element?.className).toBe('a');
});

it('renders field values as links to filtered lists', async () => {
  // The label of "a" is nested in a group, so the lookup has to descend into `valuesList`.
  const fields = [
    {
      key: 'tags',
      type: 'MultiSelectList',
      valuesList: [{ key: 'group', valuesList: [{ key: 'a', labels: { en: 'Water' } }] }],
    },
  ];
  const onFieldNavigation = vi.fn();
  const withFields = { ...datacontext, fieldtemplate: { entityName: 'Session', template: { fields } } };
  await renderTemplate(node('p', { fields: [{ name: 'tags', useLink: true }] }), {
    data: { tags: ['a', 'gone'] },
    datacontext: withFields,
    onFieldNavigation,
  });
  // "gone" is not among the field's values: its wrapper holds the separator but no label.
  expect(textsOf('.linkwrapper')).toEqual(['Water', ', ']);
  await click('.fieldlink');
  // The handler gets the stored key "a" rather than the label "Water".
  expect(onFieldNavigation).toHaveBeenCalledWith('tags', 'a', withFields);
});

it('passes the edited template to onEdit, and disables links while editing', async () => {
  const onEdit = vi.fn();
  const title = node('div', { title: { en: 'Old', fr: 'Ancien' } });
  const template = node('div', { blocs: [node('hr'), title] });
  await renderTemplate(template, { contentEditable: true, onEdit, link: { target: 'home' } });
  expect(document.querySelector('a')).toBeNull();
  const text = document.querySelector<HTMLElement>('[contenteditable]');
  // Setting `innerHTML` fires no input event, so it is the blur that reports the edit.
  await act(async () => {
    text?.focus();
    if (text) text.innerHTML = 'New';
    text?.blur();
  });
  // Only the current language changes, and the French title is kept. The edit travels from the
  // title's node to the root, which reports the whole template with its second child replaced.
  const changed = { ...title, title: { en: 'New', fr: 'Ancien' } };
  expect(onEdit).toHaveBeenCalledExactlyOnceWith({ ...template, blocs: [template.blocs?.[0], changed] });
});
