// @vitest-environment jsdom
import { act, screen, waitFor } from '@testing-library/react';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { actions as userActions } from '#app/core/user/userService.ts';
import { actions as actionQueueActions } from '#app/data/queue/actionQueueService.ts';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { type AppOptions, renderBloc } from '#app/testing/renderInApp.tsx';
import type { RegistrationBlocProperties, RegistrationStep } from './registrationTypes.ts';
import './module.registration.ts';

/**
 * The keys name the fields in the templates, and the English labels are the names by which the
 * tests find the inputs.
 */
const labels = { firstname: 'First name', company: 'Company', mail: 'E-mail' };
const fields = Object.entries(labels).map(([key, en]) => ({ key, type: 'text', labels: { en } }));
/** The form doesn't show it; links fill it. */
const campaign = { key: 'campaignCode', type: 'text' };
/**
 * Puts all three fields on a single page. The tests about paging build one group per field
 * instead, which makes three pages.
 */
const oneGroup = { groups: [{ fields: fields.map(({ key }) => ({ key, type: 'field' })) }] };

/**
 * Entries in more replace the defaults as a whole. A step with its own formTemplates therefore no
 * longer asks for f1, the one template that the simulated server has.
 */
const formStep = (type: RegistrationStep['type'], more?: Partial<RegistrationStep>): RegistrationStep => ({
  type,
  formTemplates: ['f1'],
  properties: {},
  ...more,
});
const textStep = (en: string): RegistrationStep => ({ type: 'freecontent', properties: { html: { en } } });

interface Options extends AppOptions {
  properties?: RegistrationBlocProperties;
  /** The responses to the creations and updates, in turn. */
  responses?: unknown[];
  /** The signed-in user's record as the platform has it by now. */
  latest?: object;
  form?: object;
}

/**
 * Renders the registration with these steps, for a visitor unless the options name a user. The
 * remaining options are spread last, so a given event replaces the default one entirely. The
 * returned sent is the very array that the server below fills, so a test can take it before it
 * presses anything and read it afterwards.
 */
async function show(
  steps: RegistrationStep[],
  { properties, responses = [], latest, form = oneGroup, eventData, ...options }: Options = {},
) {
  const sent: Record<string, unknown>[] = [];
  const app = await renderBloc('multistepregistration', {
    user: null,
    event: { endDate: undefined },
    properties: { entity: 'Person', steps, ...properties },
    eventData: {
      fieldtemplates: [{ entityName: 'person', template: { fields: [...fields, campaign] } }],
      ...eventData,
    },
    // Stands in for the server. A path that matches nothing gets undefined, which is how the form
    // template "missing" fails to load.
    api({ method, path, body }) {
      if (path.endsWith('/f1/published')) return { template: form };
      if (method === 'GET' && path.endsWith('/person/front/me')) return latest;
      // Only creations and updates of a person are recorded and use up a response. Any other
      // request gets undefined, so it can't shift the order of the planned responses.
      if (method !== 'POST' || !/(registered\/front|registered\/new|person\/front\/me)$/.test(path))
        return undefined;
      // Recorded before a response is picked, so a request whose response gets lost counts as sent
      // too.
      sent.push(JSON.parse(String(body)));
      return responses.shift();
    },
    ...options,
  });
  return { ...app, sent };
}

/**
 * Waits for the button to appear, so that presses can follow one another even when a step loads or
 * sends something in between.
 */
const press = async (name: string) => click(await screen.findByRole('button', { name }));
const input = (name: string) => screen.findByRole<HTMLInputElement>('textbox', { name });
/**
 * The text is in the second child of the alert. Since this waits for the alert, it also waits for
 * the response that brings it up.
 */
const message = async () =>
  (await screen.findByRole('alert')).firstElementChild?.nextElementSibling?.textContent;

describe('the engine', () => {
  // The type "dance" is unknown, so a single press leads from the first text to the last. The cast
  // is needed because the type of the steps rules such a value out.
  it('drops unknown steps, and gives each step its own texts', async () => {
    const first = { ...textStep('One'), labels: { en: { 'step.next': 'Onwards' } } };
    await show([first, { type: 'dance' as never }, textStep('Two')]);
    await press('Onwards');
    expect(textsOf('.multistepregistration')).toEqual(['Two']);
  });

  const limitDate = { date: '2020-01-01T10:00:00' };
  // The closing date has passed in each row. Only the declined action together with a purchase
  // step keeps the registration open, and the purchase step is then shown at once, although a
  // welcome text comes before it. Either of the two alone is not enough.
  it.each([
    ['', 'personpurchase', true],
    ['?action=declined', 'personpurchase', false],
    ['?action=declined', 'freecontent', true],
  ] as const)('after the closing, "%s" with a %s step is closed: %s', async (search, type, isClosed) => {
    await show([textStep('Welcome'), { type }], { properties: { limitDate }, path: `/demo/${search}` });
    expect(Boolean(screen.queryByText('Registrations are closed'))).toBe(isClosed);
    expect(Boolean(document.querySelector('.registrationstepwrapper.personpurchase'))).toBe(!isClosed);
  });
});

describe('creating a person', () => {
  it('keeps the form through failures and refusals, then confirms', async () => {
    // The button tells the two kinds apart: after a lost response the person may retry, after a
    // refusal they can only go back.
    const [lost, refused] = [
      ['An error has occured', 'Retry'],
      [expect.stringContaining('has not been accepted'), 'Previous'],
    ];
    // Each row holds a response, the message it leads to and the button that leads on. A success
    // without an id counts as lost, just like a 503, while 400, 409 and hasErrors count as
    // refusals.
    const outcomes = [
      [{ error: 'alreadyexists' }, 'You are already registered for this event.', 'Previous'],
      [new Response(null, { status: 503 }), ...lost],
      [{}, ...lost],
      [new Response(null, { status: 400 }), ...refused],
      [new Response(null, { status: 409 }), ...refused],
      [{ hasErrors: true }, ...refused],
    ] as const;
    const responses = [...outcomes.map(([response]) => response), { id: 'new' }];
    const { sent, history } = await show([formStep('personcreate')], {
      responses,
      path: '/demo/?partnerinvitation=i1',
    });
    await fill(await input('First name'), 'Eve');
    // Each round starts with Validate again, so both Previous and Retry must lead back to the
    // form, and the name typed once before the loop must still be there.
    for (const [, text, button] of outcomes) {
      await press('Validate');
      expect(await message()).toEqual(text);
      await press(button);
    }
    // The query still names the outcome of the first round. The confirmation then replaces that
    // value and leaves the invitation of the link in place.
    expect(history.location.search).toContain('registrationstep=alreadyregistered');
    await press('Validate');
    expect(await message()).toBe('You are registred !');
    expect(history.location.search).toBe('?partnerinvitation=i1&registrationstep=confirmed');
    // The comparison is exact: the fields left empty are not sent, whereas the invitation from the
    // link is. There is no id either, so each of the seven requests is still a creation.
    const person = {
      firstname: 'Eve',
      status: 0,
      preferredLanguage: 'en',
      partnerInvitationId: 'i1',
      registrationMode: 1,
    };
    expect(sent).toEqual(Array(outcomes.length + 1).fill(person));
  });

  it('creates the person once, with the code of a link, and then sends their corrections', async () => {
    // The farewell is set on the creation step but shown by the final one. A placeholder without a
    // value becomes empty text, so "Bye {firstname}{company}" turns into "Bye Eve".
    const creation = formStep('personcreate', {
      labels: { en: { 'registration.end': 'Bye {firstname}{company}' } },
    });
    const steps = [creation, { type: 'personnetworking' as const }, { type: 'registrationfinal' as const }];
    const { sent } = await show(steps, { responses: [{ id: 'new' }, {}], path: '/demo/?campaigncode=May' });
    await press('Validate');
    await press('Previous');
    // Nothing has changed since the creation, so this press sends nothing: three validations make
    // two requests.
    await press('Validate');
    await press('Previous');
    await fill(await input('First name'), 'Eve');
    await press('Validate');
    await press('Next');
    expect(textsOf('.createperson-final')).toEqual(['Bye Eve']);
    // The link spells campaigncode in lower case, yet it fills the field campaignCode. The second
    // request carries the id from the first response, which makes it a correction instead of
    // another person.
    const person = { status: 0, campaignCode: 'May' };
    expect(sent).toMatchObject([person, { ...person, id: 'new', firstname: 'Eve' }]);
  });

  it('goes back page by page with Back, asks before what was typed is lost, and leaves the end at once', async () => {
    // One page per field, so that a step of the registration and a page of its form are different
    // things to go back by.
    const eachField = { groups: Object.keys(labels).map((key) => ({ fields: [{ key, type: 'field' }] })) };
    const steps = [
      formStep('personcreatedata'),
      { type: 'personnetworking' as const },
      { type: 'personsenddata' as const },
      { type: 'registrationfinal' as const, properties: { html: { en: 'Done' } } },
    ];
    const { history } = await show(steps, { responses: [{ id: 'new' }], form: eachField });
    // The asynchronous act lets React finish with the navigation before the next line looks at the
    // page.
    const back = () => act(async () => history.back());
    await fill(await input('First name'), 'Eve');
    await press('Next');
    await press('Next');
    await press('Validate');
    await press('Next');
    await screen.findByRole('button', { name: 'Register' });

    // Back undoes one page at a time: from the Register button to the networking step, then to the
    // third page of the form, then to the second.
    await back();
    await screen.findByRole('checkbox', { name: 'Allow networking' });
    await back();
    await input('E-mail');
    await back();
    await input('Company');
    await press('Next');
    await press('Validate');
    await press('Next');
    // Nothing has been sent so far, so leaving brings up a question. Answering No must keep the
    // step usable, as the next press shows.
    await act(async () => history.push('/demo/elsewhere'));
    await press('No');
    await press('Register');
    await screen.findByText('Done');
    await back();
    // Entry 0 is where the test began. A single Back gets there from the end, past all the pages
    // in between and without a question to answer.
    expect(history.index).toBe(0);
  });

  // Shared by several tests, which therefore hand out clones of it.
  const lost = new Response(null, { status: 504 });
  const known = { error: 'alreadyexists' };
  // The answer "alreadyexists" has two meanings. If the same data went out before and its response
  // was lost, it must be this person's own registration, and they go on to the networking step. If
  // the data was corrected in between, or the first answer already was "alreadyexists", it is
  // taken for an earlier registration.
  it.each([
    ['the same again, which is registered', [lost, known], '', 'Allow networking'],
    ['a correction', [lost, known], 'Eva', 'You are already registered for this event.'],
    ['somebody who was registered before', [known, known], '', 'You are already registered for this event.'],
  ])('after a lost response sends %s', async (_case, responses, correction, shown) => {
    // The additional response at the end is there for a third request, and the count of two shows
    // that none is made.
    const { sent } = await show(
      [formStep('personcreate'), { type: 'personnetworking' }, { type: 'personsenddata' }],
      { responses: [...responses.map((response) => (response === lost ? lost.clone() : response)), known] },
    );
    await fill(await input('First name'), 'Eve');
    await press('Validate');
    // The button is Retry after the lost response but Previous after the other one, so it is found
    // by its place in the alert.
    await click((await screen.findByRole('alert')).querySelector('button')!);
    if (correction) await fill(await input('First name'), correction);
    await press('Validate');
    await screen.findByText(shown);
    expect(sent).toHaveLength(2);
  });

  // The first response, which held the id, is lost, and the second only says that the person
  // exists. The registration can go on, but a later change needs proof of who they are: signing in
  // with the same address.
  it.each([
    ['eve@x.test', 'You are registred !', 'person/front/me'],
    ['ada@x.test', 'You are already registered for this event.', 'registered/front'],
  ])('once the id is lost, lets only them change it: %s', async (mail, shown, path) => {
    const steps = [
      formStep('personcreate'),
      { type: 'personnetworking' as const },
      { type: 'personsenddata' as const },
    ];
    const { requests, store, userData } = await show(steps, {
      responses: [lost.clone(), known, {}],
    });
    // The capital letter is deliberate: the first row signs in with the lower-case spelling and
    // still counts as the same person.
    await fill(await input('E-mail'), 'Eve@x.test');
    await press('Validate');
    await press('Retry');
    await press('Validate');
    const payload = { detail: { id: 'someone', mail, company: 'Engines' }, data: userData };
    await act(async () => store.dispatch({ type: 'USER_SETCURRENT', payload }));
    await click(await screen.findByRole('checkbox', { name: 'Allow networking' }));
    await press('Next');
    await press('Register');
    expect(await message()).toBe(shown);
    // For the matching address the change goes to the user's own record. For the other one the
    // last POST is still a creation, so the networking answer has not been written to the wrong
    // record.
    expect(requests.findLast(({ method }) => method === 'POST')?.path).toContain(path);
  });

  // Going back to the form for a new token must not make the registration look like a corrected
  // one, although the token differs.
  it('sends a captcha once, and leads to another one after a lost response', async () => {
    // Keeps the options of each rendering, because the callback in them is the only way to hand
    // over a token.
    const widget = vi.fn<(id: string, options: { callback(token: string): void }) => number>(() => 0);
    vi.stubGlobal('velmar', { config: { recaptchaUrl: 'https://captcha.test' } });
    vi.stubGlobal('grecaptcha', { reset() {}, render: widget });
    // Uses the callback of the latest rendering, as the widget may have been drawn again since the
    // first token.
    const pass = (token: string) => act(() => widget.mock.lastCall?.[1].callback(token));
    // Registered before anything can fail, so the stubbed globals don't leak into the next test
    // even if this one breaks off.
    onTestFinished(() => void vi.unstubAllGlobals());
    const captcha = { key: 'captcha', type: 'recaptcha', value: 'site-key', isMandatory: true };
    const steps = [formStep('personcreatedata'), { type: 'personsenddata' as const }];
    const { sent } = await show(steps, {
      form: { groups: [...oneGroup.groups, { fields: [captcha] }] },
      responses: [lost.clone(), known],
    });
    await fill(await input('First name'), 'Eve');
    await press('Next');
    pass('token 1');
    await press('Validate');
    await press('Register');
    await press('Retry');
    // Retry doesn't send at once here, as it does without a captcha: the used token is gone, and
    // the form asks for another.
    expect((await screen.findByRole('alert')).textContent).toContain('not a robot');
    pass('token 2');
    await press('Validate');
    await press('Register');
    // The second answer is "alreadyexists", but the lost request held the same data apart from the
    // token, so it ends in a confirmation.
    expect(await message()).toBe('You are registred !');
    expect(sent.map((person) => person.captcha)).toEqual(['token 1', 'token 2']);
  });

  // The first attempt comes with the rendering, the other two with the presses on Retry. The
  // alert's whole text is compared at the end, so it can't contain a further button with a label.
  it('tries to load the form three times', async () => {
    await show([formStep('personcreate', { formTemplates: ['missing'] })]);
    await press('Retry');
    await press('Retry');
    expect((await screen.findByRole('alert')).textContent).toBe(
      'Cannot load data. Please check your internet connection.',
    );
  });
});

const zoe = { id: 'zoe', firstname: 'Zoé' };
// In both rows the first change is accepted, the second is lost and the third takes the second
// back. For the signed-in user, the platform's latest record already has the lost first name, so a
// comparison with it shows that something must be undone.
it.each<[string, RegistrationStep['type'], Options]>([
  ['a visitor', 'personcreate', { responses: [{ id: 'new' }] }],
  ['a signed-in user', 'personupdate', { user: zoe, responses: [{}], latest: { ...zoe, firstname: 'Léa' } }],
])(
  'takes back a change of %s whose response was lost',
  async (_who, type, { responses = [], ...options }) => {
    const { sent } = await show([formStep(type), { type: 'personnetworking' }], {
      ...options,
      responses: [...responses, new Response(null, { status: 504 }), {}],
    });
    await fill(await input('First name'), 'Zoé');
    await press('Validate');
    await press('Previous');
    await fill(await input('First name'), 'Léa');
    await fill(await input('Company'), 'Engines');
    await press('Validate');
    await press('Retry');
    // Restores what was last accepted. Compared with that alone, nothing seems to have changed,
    // yet the lost request may have reached the server.
    await fill(await input('First name'), 'Zoé');
    await fill(await input('Company'), '');
    await press('Validate');
    await screen.findByRole('checkbox', { name: 'Allow networking' });
    // Lays the third request over the second, as a server would that had received both. If the
    // third left out a field that must be reset, the value from the second would show through.
    const { firstname, company } = { ...sent[1], ...sent[2] };
    // Both null and an empty text are accepted as a cleared company.
    expect([sent.length, firstname, company || '']).toEqual([3, 'Zoé', '']);
  },
);

describe('a signed-in user', () => {
  // A refreshed record may only fill in the fields that the user hasn't touched: the first name
  // follows it, while the typed company stays instead of becoming "Old".
  it.each(['personcreate', 'personupdate'] as const)(
    'keeps what they typed in %s when their record is refreshed',
    async (type) => {
      const user = { id: `refreshed-${type}`, firstname: 'Ada', mail: 'ada@x.test' };
      const { store } = await show([formStep(type)], { user });
      await fill(await input('Company'), 'Typed{Enter}');
      await act(() =>
        store.dispatch(userActions.updateCurrentUser({ ...user, firstname: 'Augusta', company: 'Old' })),
      );
      expect([(await input('First name')).value, (await input('Company')).value]).toEqual([
        'Augusta',
        'Typed',
      ]);
      // A creation is tied to the address of the signed-in user, so the field is locked there,
      // whereas an update may change it.
      expect((await input('E-mail')).matches(':read-only')).toBe(type === 'personcreate');
    },
  );

  it('sends only the defaults and the changes, and is updated only once the server has accepted', async () => {
    // The networking step comes first, so its answer has to be kept until the form sends it along
    // with its own changes.
    const steps = [
      { type: 'personnetworking' as const },
      formStep('personupdate', { properties: { defaultValues: { wave: 2 } } }),
    ];
    const { sent, store } = await show(steps, {
      user: { id: 'updated' },
      responses: [new Response(null, { status: 503 }), {}],
    });
    // The same object is expected after the failure, not just an equal one, so even a change that
    // was made and undone again would show.
    const before = store.getState().user.currentUser?.detail;
    await click(screen.getByRole('checkbox', { name: 'Allow networking' }));
    await press('Next');
    await fill(await input('Company'), 'Engines');
    await press('Validate');
    await press('Retry');
    expect(store.getState().user.currentUser?.detail).toBe(before);
    await press('Validate');
    const changes = { wave: 2, allowNetworking: true, company: 'Engines', preferredLanguage: 'en' };
    // Polled, since the record in the store is updated some time after the press.
    await expect.poll(() => store.getState().user.currentUser?.detail).toEqual({ ...before, ...changes });
    // Exact on purpose: neither the id nor an unchanged field may be sent along. The registration
    // mode goes to the server but isn't expected in the stored record.
    expect(sent.at(-1)).toEqual({ ...changes, registrationMode: 1 });
  });

  it('keeps their answer to the networking offer, which appears over an open form', async () => {
    const steps = [formStep('personupdatedata'), { type: 'personsenddata' as const }];
    // Null stands for a question that hasn't been answered yet, as opposed to false, which is a
    // "no".
    const user = { id: 'asked', allowNetworking: null };
    const { sent, store } = await show(steps, { user, responses: [{}] });
    await input('Company');
    // Dispatched while the form is already open, so the form must not overwrite the answer with
    // the null that it started from.
    await act(() => store.dispatch(actionQueueActions.allowNetworking(true)));
    await press('Validate');
    await press('Register');
    await screen.findByRole('alert');
    expect(sent).toMatchObject([{ allowNetworking: true }]);
  });

  it('is taken at the answer that they give in the form after the networking offer', async () => {
    const networking = { key: 'allowNetworking', type: 'bool', labels: { en: 'Networking' } };
    const steps = [formStep('personupdatedata'), { type: 'personsenddata' as const }];
    // The given field templates replace the default ones, so the networking question is the only
    // field of this form.
    const { sent, store } = await show(steps, {
      user: { id: 'undecided', allowNetworking: null },
      eventData: { fieldtemplates: [{ entityName: 'person', template: { fields: [networking] } }] },
      form: { groups: [{ fields: [{ key: 'allowNetworking', type: 'field' }] }] },
      responses: [{}],
    });
    await act(() => store.dispatch(actionQueueActions.allowNetworking(true)));
    // Finding the box checked proves that the offer's "yes" has reached the open form. The click
    // turns it into a "no", which is the later answer and therefore counts.
    await click(await screen.findByRole('checkbox', { name: 'Networking', checked: true }));
    await press('Validate');
    await press('Register');
    await screen.findByRole('alert');
    expect(sent).toMatchObject([{ allowNetworking: false }]);
  });

  // Both rows answer "yes" in the step and then "no" in the offer. They differ in when the user is
  // known: in the first row the login follows the creation, under the id that the creation
  // returned.
  it.each([
    ['registers somebody and logs in as them', true],
    ['registers nobody else', false],
  ])('who %s is taken at their last answer about networking', async (_case, isNew) => {
    const user = { id: 'new', mail: 'eve@x.test', allowNetworking: null };
    const form = isNew ? formStep('personcreate') : formStep('personupdate');
    const steps = [form, { type: 'personnetworking' as const }, { type: 'personsenddata' as const }];
    const { sent, store, userData } = await show(steps, {
      user: isNew ? null : user,
      responses: [{ id: 'new' }, {}],
    });
    await press('Validate');
    await click(await screen.findByRole('checkbox', { name: 'Allow networking' }));
    await press('Next');
    if (isNew)
      await act(async () =>
        store.dispatch({ type: 'USER_SETCURRENT', payload: { detail: user, data: userData } }),
      );
    await act(() => store.dispatch(actionQueueActions.allowNetworking(false)));
    await press('Register');
    await screen.findByRole('alert');
    // The "no" may be sent or left out, as the default in front covers a request without the
    // field. Only a "yes" that is still sent makes this fail.
    expect({ allowNetworking: false, ...sent[1] }).toMatchObject({ allowNetworking: false });
  });

  // A visitor's answer must outlive the login, here against a record that says "yes".
  it('keeps a "no" to networking from before the login, whatever their record says', async () => {
    const { sent, store, userData } = await show(
      [{ type: 'personnetworking' }, formStep('personupdatedata'), { type: 'personsenddata' }],
      { responses: [{}] },
    );
    const box = await screen.findByRole('checkbox', { name: 'Allow networking' });
    // Two clicks leave the box as it was, but now as an answer. That is how a deliberate "no"
    // differs from a box that nobody touched.
    await click(box);
    await click(box);
    await press('Next');
    const detail = { id: 'back', allowNetworking: true };
    await act(async () => store.dispatch({ type: 'USER_SETCURRENT', payload: { detail, data: userData } }));
    await press('Validate');
    await press('Register');
    await screen.findByRole('alert');
    expect(sent).toMatchObject([{ allowNetworking: false }]);
  });

  // The record said "yes" at the start and says "no" by the time of the second attempt. Repeating
  // the first request as it was would bring the "yes" back, so the second takes over the latest
  // record and adds only what was typed.
  it('sends again after a lost response without undoing what has changed elsewhere', async () => {
    const user = { id: 'again', allowNetworking: true };
    const { sent } = await show([formStep('personupdatedata'), { type: 'personsenddata' }], {
      user,
      latest: { ...user, allowNetworking: false },
      responses: [new Response(null, { status: 504 }), {}],
    });
    await fill(await input('Company'), 'Engines');
    await press('Validate');
    await press('Register');
    // Retry sends again by itself at this step, with no further press on Register.
    await press('Retry');
    await screen.findByText('You are registred !');
    expect(sent[1]).toMatchObject({ company: 'Engines', allowNetworking: false });
  });

  it('is asked before they leave while an unchanged form is being sent', async () => {
    // Never settles, so the request stays under way until the end of the test. As nothing was
    // typed, it is the only reason to ask.
    const responses = [new Promise(() => {})];
    const { history } = await show([formStep('personupdate')], { user: { id: 'leaving' }, responses });
    await press('Validate');
    await act(async () => history.push('/demo/elsewhere'));
    await press('No');
    expect(history.location.pathname).toBe('/demo/');
  });

  // Three values compete for the second form: 1 from the first form, 3 from the platform's record
  // and 2 from its own defaults. Its own must win.
  it('gets the defaults of a later form too, in place of what the first has collected', async () => {
    const withWave = (wave: number) => formStep('personupdate', { properties: { defaultValues: { wave } } });
    const { sent } = await show([withWave(1), withWave(2)], {
      user: { id: 'defaults' },
      latest: { id: 'defaults', wave: 3 },
      responses: [{}, {}],
    });
    await press('Validate');
    await press('Validate');
    await screen.findByRole('alert');
    expect(sent).toMatchObject([{ wave: 1 }, { wave: 2 }]);
  });

  // The steps are wrapped once more because each row is spread into arguments, and the test takes
  // the whole list as one. The first row sends from the form itself, the second from a step after
  // it.
  it.each([
    [[formStep('personupdate')]],
    [[formStep('personupdatedata'), { type: 'personsenddata' as const }]],
  ])('goes back from a refused update to what they entered (%#)', async (steps) => {
    const { store } = await show(steps, { user: { id: 'refused' }, responses: [{ hasErrors: true }] });
    const before = store.getState().user.currentUser?.detail;
    await fill(await input('Company'), 'Engines');
    await press('Validate');
    if (steps.length > 1) await press('Register');
    expect(await message()).toContain('has not been accepted');
    // Sending the same data again would only be refused again, so no retry is offered.
    expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull();
    await press('Previous');
    expect((await input('Company')).value).toBe('Engines');
    expect(store.getState().user.currentUser?.detail).toBe(before);
  });

  // The typed address belongs to somebody who was still a visitor. Signing in before the
  // registration is sent makes the account's address replace it.
  it('registers under their own e-mail address, even if they sign in after the form', async () => {
    const steps = [formStep('personcreatedata'), { type: 'personsenddata' as const }];
    const { sent, store, userData } = await show(steps, { responses: [{ id: 'late' }] });
    await fill(await input('E-mail'), 'eve@x.test');
    await press('Validate');
    const signedIn = { detail: { id: 'late', mail: 'ada@x.test' }, data: userData };
    await act(async () => store.dispatch({ type: 'USER_SETCURRENT', payload: signedIn }));
    await press('Register');
    expect(sent).toMatchObject([{ mail: 'ada@x.test' }]);
  });

  // A form that only collects leaves the sending to the later step, hence no request after
  // Validate. That step sends the person with id and untouched fields, unlike an update form,
  // which sends just the changes.
  it('passes the account step, and sends the whole collected person from a later step', async () => {
    const steps = [
      { type: 'personcreateaccount' as const },
      formStep('personupdatedata'),
      { type: 'personsenddata' as const },
    ];
    const { sent } = await show(steps, { user: { id: 'whole', preferredLanguage: 'fr' }, responses: [{}] });
    await press('Next');
    await press('Validate');
    expect(sent).toEqual([]);
    await press('Register');
    await screen.findByRole('alert');
    // The last name is neither typed nor set in this test, so finding it shows that untouched
    // fields are included.
    expect(sent).toMatchObject([{ id: 'whole', lastname: 'Byron', preferredLanguage: 'fr' }]);
  });
});

describe('the next person at the same device', () => {
  const form = formStep('personcreate');
  const done: RegistrationStep = { type: 'registrationfinal', properties: { html: { en: 'Done' } } };
  // The rows cover the different ways in which a registration can end, since each of them has to
  // clear the person afterwards.
  it.each([
    ['the form', [form], ['Validate'], 'You are registred !'],
    [
      'a step that sends',
      [formStep('personcreatedata'), { type: 'personsenddata' as const }],
      ['Validate', 'Register'],
      'You are registred !',
    ],
    ['a final step', [form, done], ['Validate'], 'Done'],
    ['free content', [form, textStep('Done')], ['Validate'], 'Done'],
  ])('finds it empty through the menu after a confirmation by %s', async (_case, steps, buttons, end) => {
    const { sent, history } = await show(steps, { responses: [{ id: '1' }, { id: '2' }] });
    // Adds an entry on top of the start page, which the last lines then go back to.
    await act(async () => history.push('/demo/registration'));
    for (const name of ['Eve', 'Bob']) {
      const field = await input('First name');
      expect(field.value).toBe('');
      await fill(field, name);
      for (const button of buttons) await press(button);
      await screen.findByText(end);
      const { pathname, search } = history.location;
      // Switching the language and back changes the path but must not count as a new visit: the
      // confirmation has to stay.
      await act(async () => history.replace(`/demo/fr/registration${search}`));
      await act(async () => history.replace(pathname + search));
      expect(screen.queryByText(end)).not.toBeNull();
      // As links do.
      await act(async () => history[search ? 'push' : 'replace'](pathname));
    }
    // The missing id in the second request proves that the second person is created, not written
    // over the first.
    expect(sent.map(({ id, firstname }) => [id, firstname])).toEqual([
      [undefined, 'Eve'],
      [undefined, 'Bob'],
    ]);
    // The form is open for a third person by now. One Back leaves it for the start page, without
    // passing the confirmations of the others.
    await input('First name');
    await act(async () => history.back());
    expect(history.location.pathname).toBe('/demo/');
  });
});

// The first person's pages must not disturb the second's history, and neither must the navigation
// that was stopped with No.
it('turns the page with Back for the next person too, also after they have chosen to stay', async () => {
  const paged = { groups: Object.keys(labels).map((key) => ({ fields: [{ key, type: 'field' }] })) };
  const { history } = await show([formStep('personcreate')], { form: paged, responses: [{ id: '1' }] });
  const back = () => act(async () => history.back());
  await act(async () => history.push('/demo/registration'));
  await fill(await input('First name'), 'Eve');
  for (const name of ['Next', 'Next', 'Validate']) await press(name);
  await screen.findByText('You are registred !');

  await act(async () => history.push('/demo/registration'));
  await fill(await input('First name'), 'Bob');
  // On the first page there is no page to turn back to, so Back would leave, and the typed name
  // brings up the question.
  await back();
  await press('No');
  // Done twice, because the first turn alone wouldn't show that Back still works after it has been
  // used.
  for (let turn = 0; turn < 2; turn++) {
    await press('Next');
    await input('Company');
    await back();
    await input('First name');
  }
  await back();
  await press('Yes');
  expect(history.location.pathname).toBe('/demo/');
});

describe('a person whom a visitor has registered', () => {
  const check = async (name: string) => click(await screen.findByRole('checkbox', { name }));
  const company = async () => fill(await input('Company'), 'Looms');
  const send: RegistrationStep = { type: 'personsenddata' };
  const workshops = { filter: [{ name: 'format', op: 'eq', val: 'workshop' }] };
  // Each row gives the steps after the creation, what to do in them, the buttons that send it, and
  // the one change expected in the second request.
  const following: [RegistrationStep[], () => Promise<unknown>, string[], object][] = [
    [[formStep('personcreate')], company, ['Validate'], { company: 'Looms' }],
    [[formStep('personcreatedata'), send], company, ['Validate', 'Register'], { company: 'Looms' }],
    [[formStep('personupdate')], company, ['Validate'], { company: 'Looms' }],
    [[formStep('personupdatedata'), send], company, ['Validate', 'Register'], { company: 'Looms' }],
    [
      [{ type: 'personnetworking' }, send],
      () => check('Allow networking'),
      ['Next', 'Register'],
      { allowNetworking: true },
    ],
    [
      [{ type: 'personregistersession', properties: { sessionGroups: [workshops] } }, send],
      () => check('Loom'),
      ['Next', 'Register'],
      { sessionsToRegister: ['s1'] },
    ],
    [
      [{ type: 'personcreateaccount' }, formStep('personupdate')],
      async () => {
        // The account step comes first in this row and has to be passed before the form with the
        // company appears.
        await press('Next');
        await company();
      },
      ['Validate'],
      { company: 'Looms' },
    ],
  ];

  // After the creation somebody else logs in at the same device. Later steps must go on with the
  // person just registered and leave the account alone.
  it.each(following)(
    'is the one whom later steps send, whoever logs in (%#)',
    async (steps, act1, buttons, change) => {
      const { requests, store, userData } = await show([formStep('personcreate'), ...steps], {
        responses: [{ id: 'new' }, { id: 'new' }],
        eventData: { sessions: [{ id: 's1', title: 'Loom', format: 'workshop' }] },
      });
      await fill(await input('First name'), 'Eve');
      await fill(await input('E-mail'), 'eve@x.test');
      await press('Validate');
      // Has values that the registered person lacks, such as the badge, and a "no" where one row
      // expects a "yes". If any of them got into the request, the exact comparison below would
      // fail.
      const detail = {
        id: 'ada',
        firstname: 'Ada',
        mail: 'ada@x.test',
        company: 'Engines',
        badgeId: 'b1',
        allowNetworking: false,
      };
      await act(async () => store.dispatch({ type: 'USER_SETCURRENT', payload: { detail, data: userData } }));
      await act1();
      for (const name of buttons) await press(name);
      expect(await message()).toBe('You are registred !');
      const written = requests.filter(({ method }) => method === 'POST');
      // The correction goes to an address of its own for a person registered by somebody else, not
      // to the record of the user who is logged in.
      expect(written.map(({ path }) => path.split('/e1/')[1])).toEqual([
        'registered/front',
        'registered/new',
      ]);
      const eve = { id: 'new', status: 0, firstname: 'Eve', mail: 'eve@x.test', preferredLanguage: 'en' };
      expect(JSON.parse(String(written[1]?.body))).toEqual({ ...eve, ...change });
      // Covers reading as well as writing, because requests of all methods are searched.
      expect(requests.some(({ path }) => path.endsWith('person/front/me'))).toBe(false);
    },
  );
});

// Walks through limits, a hidden group and a session that fills up in the meantime. The order
// matters in the result: V was chosen before B, although B comes first in the list.
it('offers sessions within each group’s limits, and sends those that still have a seat in the order chosen', async () => {
  const sessions = [
    ...['A', 'B', 'C'].map((id) => ({ id, title: id, format: 'workshop' })),
    { id: 'V', title: 'V', format: 'visit' },
    { id: 'Full', title: 'Full', format: 'boat', quota: 5, registered: 5 },
  ];
  const of = (val: string) => [{ name: 'format', op: 'eq', val }];
  // The boat group requires a choice, but its only session is full, so its minimum must not block
  // the step. The last group is hidden because its condition isn't met; otherwise it would list
  // the workshops again and demand three.
  const sessionGroups = [
    { filter: of('workshop'), maxSelected: 2 },
    { filter: of('visit'), minSelected: 1 },
    { filter: of('boat'), minSelected: 1 },
    {
      filter: of('workshop'),
      minSelected: 3,
      showIf: [{ name: 'registered.kinds', op: 'contains', val: 'vip' }],
    },
  ];
  const steps = [
    formStep('personcreatedata'),
    { type: 'personregistersession' as const, properties: { sessionGroups } },
    { type: 'personsenddata' as const },
  ];
  const { sent, eventData } = await show(steps, { eventData: { sessions }, responses: [{ id: 'new' }] });
  await press('Validate');
  const choose = (name: string) => click(screen.getByRole('checkbox', { name }));
  // A, B, C and V can be chosen. The full session has no checkbox.
  expect(screen.getAllByRole('checkbox')).toHaveLength(4);
  for (const name of ['C', 'A']) await choose(name);
  // Two workshops are already chosen, so this click must do nothing. If it did select B, the loop
  // below would deselect it, and B would be missing from what is sent.
  await click('#item-B');
  // The visit group still lacks its one required choice.
  expect(screen.getByRole('button', { name: 'Next' })).toHaveProperty('disabled', true);
  // Adds V, takes A away and so makes room for B. The choice is now C, V and B, in that order.
  for (const name of ['V', 'A', 'B']) await choose(name);
  await press('Next');
  await press('Previous');
  // Changes the loaded event data in place, as if others had taken the last seats after the choice
  // was made.
  Object.assign(eventData.sessions.data.find(({ id }) => id === 'C')!, { quota: 5, registered: 5 });
  await press('Next');
  await press('Previous');
  await screen.findByText('No seats left: C');
  await press('Next');
  await press('Register');
  await screen.findByRole('alert');
  // C is dropped because it is full, and the rest keeps its order.
  expect(sent).toMatchObject([{ sessionsToRegister: ['V', 'B'] }]);
});

it('renders the programme’s items without the agenda button, since a press chooses the session', async () => {
  const properties = {
    template: { template: { type: 'sessionitemaction' } },
    sessionGroups: [{ filter: [{ name: 'id', op: 'eq' as const, val: 'A' }] }],
  };
  // This event replaces the default one as a whole, which is why the empty end date is repeated.
  // With favourites switched on, the missing button can't be put down to the setting.
  await show([{ type: 'personregistersession', properties }], {
    event: { endDate: undefined, configuration: { companion: { useFavorites: true } } },
    eventData: { sessions: [{ id: 'A', title: 'A' }] },
  });
  // The item has to be there first. Before that, the search for the button would find nothing in
  // any case and prove nothing.
  await waitFor(() => expect(document.querySelector('.sessionitemactions')).not.toBeNull());
  expect(screen.queryByRole('button', { name: 'Add to my agenda' })).toBeNull();
});
