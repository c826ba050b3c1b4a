// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { renderInEvent, urlservice } from '#app/testing/fakePage.tsx';
import { textsOf } from '#app/testing/interactions.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import { connectPages } from '../../connectPages.ts';
import { EntityTemplateContextProvider } from '../EntityTemplateContext.tsx';
import { ItemTemplate } from '../ItemTemplate.tsx';
import {
  getItemTemplatePart,
  hasAsyncItemTemplatePart,
  registerItemTemplatePart,
} from '../itemTemplateParts.ts';
import { getCountDown } from './EventCountDown.tsx';

/**
 * The initials 'AMBK' expected below come from the four words in these two names. The photo is the
 * text 'NULL', for which the picture tests expect no background image.
 */
const person = {
  id: 'p1',
  firstname: 'Ada Maria',
  lastname: 'Byron King',
  photo: 'NULL',
  company: { picture: { url: '/logo.png' } },
};

/**
 * The options stand in the order Air, Water, Soil, while 'za' sorts labels downwards. Expecting
 * Water before Air therefore shows that the sort has run.
 */
const themes = {
  entityName: 'Session',
  template: {
    fields: [
      {
        key: 'themes',
        valuesListSort: 'za',
        valuesList: [
          { key: 'a', labels: { en: 'Air' } },
          { key: 'w', labels: { en: 'Water' } },
          { key: 's', labels: { en: 'Soil' } },
        ],
      },
    ],
  },
};

/**
 * Renders one template node for an item, with no user signed in. The entity kind travels in the
 * datacontext, so a test can change it and keep the same item.
 */
async function renderTemplate(template: ItemTemplateNode, data: object = person, entityKind = 'Session') {
  connectPages();
  const datacontext = { entityKind } as unknown as PageDataContext;
  return renderInEvent(openEvent([]), (slices) => (
    <EntityTemplateContextProvider fieldTemplate={themes}>
      <ItemTemplate
        {...slices}
        user={null}
        template={template}
        data={{ ...data }}
        datacontext={datacontext}
        urlservice={urlservice}
      />
    </EntityTemplateContextProvider>
  ));
}

const names = [{ name: 'firstname' }, { name: 'lastname' }];

// The first two rows have no usable photo and expect text in its place, either initials or the
// full name. The logo row expects the image and no text.
it.each([
  ['ItemTemplateUserPicture', 'photo', '.userpicture', 'AMBK', ''],
  ['ItemTemplatePicture', 'photo', '.face', 'Ada Maria Byron King', ''],
  ['ItemTemplateLogoPicture', 'company.picture', '.logo', '', 'url("/logo.png")'],
])('%s renders the picture at %s', async (type, name, selector, text, picture) => {
  await renderTemplate({ type, className: 'face', fields: [{ name }], customfields: names });
  expect(textsOf(selector)).toEqual([text]);
  // If the element is missing, the optional chain gives undefined, which fails even the rows that
  // expect an empty string.
  const photo = document.querySelector<HTMLElement>(`${selector} > :last-child`);
  expect(photo?.style.backgroundImage).toBe(picture);
});

it('renders the selected options as tags that link to the filtered list', async () => {
  const tags = { type: 'TagsList', fields: [{ name: 'themes' }] };
  // 'gone' is not among the options, so it must not produce a tag.
  const data = { themes: ['a', 'gone', 'w'] };
  await renderTemplate(tags, data);
  // TagsList is loaded on demand, so the tags can appear after the first render and the check has
  // to poll. The module is loaded by the time of the second render, which needs no polling.
  await expect.poll(() => textsOf('a.tag')).toEqual(['Water', 'Air']);
  expect(document.querySelector('a.tag')?.getAttribute('href')).toBe('/demo/sessions?themes=w');
  // This kind gets no path to a filtered list, so the same tags must appear as plain divs.
  await renderTemplate(tags, data, 'Speaker');
  expect(textsOf('div.tag')).toEqual(['Water', 'Air']);
});

it('renders the actions part registered for the entity kind', async () => {
  // The name is in lower case while the kind is passed as 'Speaker', so the test relies on case
  // being ignored.
  registerItemTemplatePart('entityactions.speaker', ({ data }) => <b>{String(data?.firstname)}</b>);
  await renderTemplate({ type: 'EntityActions' }, person, 'Speaker');
  expect(textsOf('b')).toEqual(['Ada Maria']);
});

it('shows nothing for a part whose module has not loaded', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(hasAsyncItemTemplatePart('showonmap')).toBe(true);
  expect(getItemTemplatePart('showonmap')).toBeUndefined();
  await renderTemplate({ type: 'div', className: 'place', blocs: [{ type: 'showonmap' }] });
  // A child with the `hidden` attribute is allowed here; one without it fails the test.
  expect(document.querySelector('.place > :not([hidden])')).toBeNull();
});

const minutes = 60_000;
const days = 24 * 60 * minutes;

// The groups are days, hours, minutes and seconds. In the third row, 187 minutes and 9999 ms make
// 3 h 7 min 9.999 s, and the fraction is dropped: '03 07 09'. Zero still shows digits, while a
// negative time gives no countdown.
it.each([
  [-1, undefined],
  [0, '00 00 00 00'],
  [5 * days + 187 * minutes + 9999, '05 03 07 09'],
  [59_999, '00 00 00 59'],
  [123 * days, '123 00 00 00'],
  [1234 * days, '123 00 00 00'],
])('counts %i ms down', (remaining, expected) => {
  // Joins the digits within each group, then the groups with spaces. An undefined countdown stays
  // undefined through both optional chains.
  const digits = getCountDown(remaining)?.map(({ columns }) => columns.map(({ digit }) => digit).join(''));
  expect(digits?.join(' ')).toBe(expected);
});
