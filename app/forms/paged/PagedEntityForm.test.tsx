// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { createMemoryHistory } from 'history';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { Router } from '#app/components/router.tsx';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { setPathLanguages } from '#app/helpers/urls/samePage.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { entry, field, InEnglish } from '../fakeForm.tsx';
import type { FieldEditor } from '../formTypes.ts';
import { PagedEntityForm, type PagedEntityFormProps } from './PagedEntityForm.tsx';

afterEach(cleanup);

/**
 * `name` must be filled in, `city` gets the default "Lyon" on the second page, and `room` has
 * neither rule, so an untouched `room` is absent from the results.
 */
const entityTemplate = {
  fields: [field('name', 'text', { isMandatory: true }), field('city'), field('room')],
};
const pages = [
  { fields: [entry('name')] },
  { fields: [entry('city', { defaultValues: 'Lyon' }), entry('room')] },
];

/**
 * `/home` lies behind the form's entry, and `code=7` shows whether the steps leave other query
 * parameters alone. `props` comes last and replaces the defaults; a test that passes its own
 * `onFormValidated` must check that one, since the returned mock is then not called.
 */
function renderPaged(props: Partial<PagedEntityFormProps> = {}, url = '/join?code=7') {
  const history = createMemoryHistory({ initialEntries: ['/home', url], initialIndex: 1 });
  const onFormValidated = vi.fn();
  render(
    <Router history={history}>
      <PagedEntityForm {...{ entityTemplate, entityFormTemplate: pages, onFormValidated, ...props }} />
    </Router>,
    { wrapper: InEnglish },
  );
  return { history, onFormValidated };
}

test('stays on an invalid page, then hands over trimmed values with the defaults in the patch', async () => {
  const scrollIntoView = vi.fn();
  // jsdom has no `scrollIntoView`, so one is put on the prototype. The mock's `contexts` hold the
  // `this` of its calls, which is the element scrolled to.
  Object.assign(Element.prototype, { scrollIntoView });
  const { history, onFormValidated } = renderPaged({ addStepsToRoute: 'step' });
  await click('.next');
  expect(textsOf('.msg, .formerror, button')).toEqual([
    'This field is required',
    'One or more fields are incomplete or invalide',
    'Next',
  ]);
  expect(scrollIntoView.mock.contexts).toEqual([document.querySelector('.entityfield-name')]);

  await fill('[name=name]', ' Ada ');
  await click('.next');
  // Turning the page adds a history entry, from index 1 to 2, and `step=1` is the zero-based
  // second page.
  expect([history.location.search, history.index]).toEqual(['?code=7&step=1', 2]);
  expect(textsOf('.formerror, button')).toEqual(['Previous', 'Validate']);
  await click('.validate');
  // The arguments are the entity, the patch and the computed properties. There was no entity
  // before, so the patch equals the whole of it.
  const sent = { name: 'Ada', city: 'Lyon' };
  expect(onFormValidated.mock.calls).toEqual([[sent, sent, {}]]);
});

test.each([
  [{ addStepsToRoute: 'step' }, '/join'],
  [{ addStepsToRoute: 'step' }, '/fr/join'],
  [{}, '/join'],
  [{}, '/fr/join'],
])('turns to the page before with Back, with %o, from %s', async (props, pathname) => {
  setPathLanguages(['en', 'fr']);
  onTestFinished(() => setPathLanguages(null));
  const { history } = renderPaged({ entityValue: { name: 'Ada' }, ...props });
  // Replaces "Ada", so the form holds unsaved work when Back is pressed, and Back must still turn
  // the page.
  await fill('[name=name]', 'Bo{Enter}');
  await click('.next');
  expect(screen.queryByLabelText('city')).not.toBeNull();
  // Changes only the path, as a switch of language does in the `/fr/join` cases; the search with
  // its step stays.
  act(() => history.replace({ pathname, search: history.location.search }));
  await act(async () => history.back());
  expect(screen.queryByLabelText('name')).not.toBeNull();
  // `/home` has an empty search, so this also shows that Back did not go past the form.
  expect(history.location.search).toBe('?code=7');
});

// The URL already names a step, yet the form opens on the page with `name`, which is still empty.
// Next and Back must work from there, whether the step is a number or a word.
test.each(['1', 'confirmed'])('turns to the page before with Back after a reload at "%s"', async (step) => {
  const { history } = renderPaged({ addStepsToRoute: 'step' }, `/join?step=${step}`);
  await fill('[name=name]', 'Bo{Enter}');
  await click('.next');
  await act(async () => history.back());
  expect(screen.queryByLabelText('name')).not.toBeNull();
});

test.each([0, 1])('asks for a captcha on page %i again after each sending', async (captchaPage) => {
  let passed = 0;
  const pass = vi.fn<(token: string) => void>();
  vi.stubGlobal('velmar', { config: { recaptchaUrl: 'https://captcha.test' } });
  vi.stubGlobal('grecaptcha', {
    reset() {},
    // Hands the widget's callback to `pass`, so that calling `pass` plays the user who solves the
    // captcha. A later render replaces the callback, and `pass` then reaches the newest widget.
    render: (_element: string, { callback }: { callback(token: string): void }) => {
      pass.mockImplementation(callback);
      return 0;
    },
  });
  onTestFinished(() => void vi.unstubAllGlobals());
  const captcha = entry('captcha', { type: 'recaptcha', value: 'site-key', isMandatory: true });
  const { onFormValidated } = renderPaged({
    entityValue: { name: 'Ada', captcha: 'of an earlier form' },
    entityFormTemplate: pages.map(({ fields }, index) => ({
      fields: index === captchaPage ? [...fields, captcha] : fields,
    })),
  });
  // In each round the first press is held back, one token is given, and the form is sent with it,
  // so round 2 must send "token 2" and not "token 1" again. With the captcha on page 0, the second
  // round starts at Next, as the form is back on that page after sending.
  for (const sendings of [1, 2]) {
    if (captchaPage === 1 && sendings === 1) await click('.next');
    await click(captchaPage === 0 ? '.next' : '.validate');
    expect(onFormValidated).toHaveBeenCalledTimes(sendings - 1);
    act(() => pass(`token ${++passed}`));
    if (captchaPage === 0) await click('.next');
    await click('.validate');
    expect(onFormValidated.mock.lastCall?.[0]).toMatchObject({ captcha: `token ${sendings}` });
  }
});

/**
 * There are only pages 0 and 1, so group 9 ends up on the last one, where Validate is.
 */
const inArles = {
  showGroup: 9,
  computedProperties: [
    { when: [{ name: 'city', op: 'eq', val: 'Arles' }], set: [{ name: 'room', val: 'B' }] },
  ],
  applyComputedProperties: true,
};

// "Ada" is not "Bo", so `city` and `room` are hidden. The hidden `city` equals its default "Lyon"
// and is left out of the entity, while `room` has no default and stays. The patch is empty all the
// same.
test('sends no default of a question that it has not asked, though it is validated as it is', async () => {
  const showIf = [{ name: 'entity.name', op: 'eq', val: 'Bo' }];
  const [first, second] = pages;
  const { onFormValidated } = renderPaged({
    entityValue: { name: 'Ada', room: 'B', city: 'Lyon' },
    entityFormTemplate: [first!, { fields: second!.fields.map((field) => ({ ...field, showIf })) }],
    showGroup: 1,
  });
  await click('.validate');
  expect(onFormValidated.mock.lastCall).toEqual([{ name: 'Ada', room: 'B' }, {}, {}]);
});

// Nothing is edited: `city` is unchanged and so not in the patch, which holds only the computed
// `room`. The missing mandatory `name` belongs to the first page and does not hold back Validate
// on the last.
test('computes the properties of a form that is validated as it is', async () => {
  const { onFormValidated } = renderPaged({ ...inArles, entityValue: { city: 'Arles' } });
  await click('.validate');
  expect(onFormValidated.mock.lastCall).toEqual([{ city: 'Arles', room: 'B' }, { room: 'B' }, { room: 'B' }]);
});

test('shows a computed value at once, and patches only what changed in an existing entity', async () => {
  const { onFormValidated } = renderPaged({ ...inArles, entityValue: { name: 'Ada' } });
  await fill('[name=city]', 'Arles{Enter}');
  expect(screen.getByLabelText('room')).toHaveProperty('value', 'B');
  await click('.validate');
  // The typed `city` and the computed `room` are both in the patch, but only `room` is among the
  // computed properties.
  expect(onFormValidated.mock.lastCall?.slice(1)).toEqual([{ city: 'Arles', room: 'B' }, { room: 'B' }]);
});

/**
 * Read at the click on `#upload`, not at render: a test must assign it before that click, and
 * decides itself when the upload ends.
 */
let upload: ReturnType<typeof withResolvers<void>>;
const Upload: FieldEditor = ({ onComputing }) => (
  <div className="singlefile failed">
    <input type="button" id="upload" onClick={() => onComputing?.('file', upload.promise)} />
  </div>
);

test('leads from a press on Next to the upload that holds the page back', async () => {
  const scrollIntoView = vi.fn();
  Object.assign(Element.prototype, { scrollIntoView });
  upload = withResolvers<void>();
  // `name` has a value, so the unfinished upload is all that can hold the page back. Its promise
  // is never resolved here.
  renderPaged({ entityValue: { name: 'Ada' }, customFormComponent: { name: Upload } });
  await click('#upload');
  await click('.next');
  expect(scrollIntoView.mock.contexts).toEqual([document.querySelector('.singlefile')]);
});

test.each([
  [0, '.next'],
  [1, '.validate'],
  [1, '.previous'],
  [1, 'Back'],
])('on page %i, %s waits for the end of an upload', async (showGroup, button) => {
  upload = withResolvers<void>();
  // One mock serves both callbacks, so that turning the page and validating are checked alike.
  const proceed = vi.fn();
  const { history } = renderPaged({
    showGroup,
    addStepsToRoute: 'step',
    entityValue: { name: 'Ada' },
    customFormComponent: { name: Upload, city: Upload },
    onGroupChanged: proceed,
    onFormValidated: proceed,
  });
  // Puts `step=0` right behind `step=1`, so that a Back that is held up shows as an unchanged
  // `?step=1`.
  for (const step of [0, 1]) history.push(`/join?step=${step}`);
  const press = () => (button === 'Back' ? act(async () => history.back()) : click(button));
  await click('#upload');
  await press();
  expect([proceed.mock.calls, history.location.search]).toEqual([[], '?step=1']);
  await act(async () => upload.resolve());
  await press();
  // Once, after the second press: the press made during the upload is not carried out afterwards.
  expect(proceed).toHaveBeenCalledOnce();
});
