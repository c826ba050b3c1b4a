// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { content, openEvent, template } from '#app/testing/fakeEvent.ts';
import { showPage } from '#app/testing/fakePage.tsx';
import { click, textsOf } from '#app/testing/interactions.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { type CarouselSettings, settingsAt } from './Carousel.tsx';
import { type EditableComponentProps, registerEditable } from './editableTexts.tsx';

/** Mocked element widths, since jsdom has no layout. */
const widths = { track: 700, sample: 220 };
/**
 * Holds the callbacks of the observers that are still connected. No layout change ever fires them
 * here, so a test changes `widths` and calls them itself.
 */
const resized = new Set<() => void>();

beforeEach(() => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      constructor(private readonly measure: () => void) {}
      observe = () => resized.add(this.measure);
      disconnect = () => resized.delete(this.measure);
    },
  );
  // jsdom reports 0 for `clientWidth`, so the getter answers by position in the page: anything
  // inside the measuring element is one sample slide, anything else is the track.
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockImplementation(function (this: HTMLElement) {
    return this.closest('.bloc-carousel-measure') ? widths.sample : widths.track;
  });
});

const card = { type: 'p', fields: [{ name: 'title' }] };
const items = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: `${index}`, title: `T${index}` }));

const showList = (properties: OpenRecord, more = {}) =>
  showPage([content('c', 'itemslist', { properties: { template: card, ...properties }, ...more })]);

// A carousel needs more items than its minimum, which is 5 unless set: 5 items stay a list, 6
// become a carousel, and 3 are enough when the minimum is 2.
it.each([
  ['a list', { items: items(6) }, '.itemslist'],
  [
    'a timeline',
    { items: items(2), itemsDisplayMode: 'timeline', className: 'alternate' },
    '.itemstimeline.alternate',
  ],
  ['too few for a carousel', { items: items(5), itemsDisplayMode: 'carousel' }, '.itemslist'],
  ['a carousel', { items: items(6), itemsDisplayMode: 'carousel' }, '.carousel'],
  ['a small carousel', { items: items(3), itemsDisplayMode: 'carousel', minCarouselItems: 2 }, '.carousel'],
])('renders %s', async (_name, properties, selector) => {
  await showList(properties, { header: { title: { en: 'All' } } });
  // The selector is glued to the id, so the class must sit on the bloc's root element and not on
  // something inside it.
  expect(document.querySelector(`#ct-c${selector} .bloctitle`)?.textContent).toBe('All');
  expect(textsOf('[id^=item-]')).toEqual(properties.items.map(({ title }) => title));
});

it('renders nothing without items, or the empty message if allowed', async () => {
  await showList({ items: [] });
  expect(document.querySelector('#ct-c')).toBeNull();
  // Removes the first page, so the next query can only find what the second one renders.
  document.body.replaceChildren();
  await showList({ items: [], allowEmpty: true, emptyMessage: { en: 'Nothing planned' } });
  expect(textsOf('#ct-c .message')).toEqual(['Nothing planned']);
});

it('resolves a named template, with its style sheet and responsive layout', async () => {
  const named = {
    template: card,
    customCSS: '##contentid p { color: red }',
    itemsLayout: { default: 'col1', L: 'col2' },
  };
  const store = openEvent([template('named', named, 'template')]);
  const list = content('c', 'itemslist', { properties: { template: 'named', items: items(1) } });
  await showPage([list], { visualstate: ['XS', 'S', 'M', 'L'] }, store);
  // The visual state includes L, so its layout wins over the default one. In the style sheet,
  // `##contentid` has become the id selector of this bloc.
  expect(document.querySelector('.velmar-items')?.className).toContain('layout-col2 align-ukn');
  expect(textsOf('style')).toEqual(['#ct-c p { color: red }']);
});

it('grows a long list as its end nears the screen', async () => {
  let approach = () => {};
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(report: (entries: object[]) => void) {
        // Each new observer replaces `approach`, so the loop below triggers the one created last.
        approach = () => report([{ isIntersecting: true }]);
      }
      observe() {}
      disconnect() {}
    },
  );
  await showList({ items: items(50) });
  // Of 50 items, 30 are shown at first, then 12 more, then the remaining 8. The marker at the end
  // has to go once nothing is left to add.
  for (const count of [30, 42, 50]) {
    expect(textsOf('.velmar-item')).toHaveLength(count);
    await act(async () => approach());
  }
  expect(document.querySelector('.list-end')).toBeNull();
});

it("keeps the classes in an organiser's own items, but not in a record's value", async () => {
  const title = '<i class="star">a</i>';
  // Both fields hold the same markup but differ in origin. The first reads the item that the
  // organiser stored in the bloc, so its class stays; the second reads the event through the
  // context, and that path is not one of the template's own, so the class is removed.
  const fields = [{ name: 'title' }, { name: 'event.title', fromcontext: true }];
  const list = content('c', 'itemslist', {
    properties: { template: { type: 'p', fields }, items: [{ title }] },
  });
  await showPage([list], {}, openEvent([], { title }));
  expect([...document.querySelectorAll('.fieldtext i')].map(({ className }) => className)).toEqual([
    'star',
    '',
  ]);
});

/**
 * Stands in for a rich text editor: its id is the text it received, which lets a test click a
 * given value, and a click reports that text with an exclamation mark.
 */
const Editor = ({ text, onChange }: EditableComponentProps) => (
  <button type="button" id={text} onClick={() => onChange(`${text}!`)} />
);

it('writes an edited item back to its stored position and keeps the hidden items', async () => {
  registerEditable(Editor);
  // The registered editor is shared by the whole module, so it must be taken out again or later
  // tests would render editable fields with it.
  onTestFinished(() => registerEditable(undefined));
  const patchContent = vi.fn();
  const stored = ['a', 'b', 'c'].map((id) => ({ id, title: { en: id } }));
  const sort = { propName: 'title', order: 'desc' };
  const list = content('c', 'itemslist', {
    properties: { items: stored, template: card, sort, maxItems: 2 },
  });
  // Descending order with a limit of 2 shows c and b and hides a. The edited b is second on screen
  // and also second in storage, between the untouched a and c, so the saved list must keep the
  // stored order and all three items.
  await showPage([list], { editable: true, patchContent });
  await click('#b');
  const { items: edited } = patchContent.mock.lastCall?.[0].properties ?? {};
  expect(edited).toEqual([stored[0], { id: 'b', title: { en: 'b!' } }, stored[2]]);
});

it('shows as many slides as fit, and updates on resize', async () => {
  await showList({
    items: items(8),
    itemsDisplayMode: 'carousel',
    sliderSettings: { dots: true, infinite: false },
  });
  const row = document.querySelector<HTMLElement>('.carousel-row');
  // Three slides of 220 pixels take 660 of the 700 available, and a fourth would not fit. At 200
  // pixels not even one fits, yet one is still shown.
  expect(row?.style.getPropertyValue('--slides')).toBe('3');
  widths.track = 200;
  await act(async () => {
    for (const measure of resized) measure();
  });
  expect(row?.style.getPropertyValue('--slides')).toBe('1');
});

it.each([
  [1200, { slidesToShow: 4, dots: true }],
  [900, { slidesToShow: 2, dots: true }],
  [600, { slidesToShow: 1, dots: false }],
  [320, null],
])('takes the slider settings for a window of %i pixels', (width, expected) => {
  // The breakpoints are out of order on purpose of the lookup: the smallest one that is not below
  // the window width applies, and an equal width counts. At 900 only `slidesToShow` changes and
  // `dots` is kept from the base settings, while `unslick` at 320 gives null, meaning no slider.
  const responsive: CarouselSettings['responsive'] = [
    { breakpoint: 600, settings: { slidesToShow: 1, dots: false } },
    { breakpoint: 900, settings: { slidesToShow: 2 } },
    { breakpoint: 320, settings: 'unslick' },
  ];
  expect(settingsAt(width, { slidesToShow: 4, dots: true, responsive })).toEqual(expected);
});
