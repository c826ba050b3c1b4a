// @vitest-environment jsdom
import './module.registration.ts';
import { act, fireEvent } from '@testing-library/react';
import { expect, it } from 'vitest';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';
import type { Session } from '#app/types/records.ts';
import { baseFields } from '#sandbox/demo/fields.ts';
import { randomFor } from '#sandbox/demo/random.ts';
import { personFields, personForms } from '#sandbox/demo/registration/personForms.ts';
import { visitorPage } from '#sandbox/demo/registration/visitorPage.ts';
import type { Bloc } from '#sandbox/demo/templates/parts.ts';
import { settle } from './purchase/fakeShop.ts';
import type { RegistrationStep } from './registrationTypes.ts';

/**
 * Random people walk through the demo's registration, forth and back, while seats fill up, responses are lost, the
 * platform refuses, the language changes and, once a visitor is registered, somebody else logs in. What the platform then
 * has must be what each screen showed last.
 */

const [{ content }] = visitorPage.blocs as unknown as [Bloc];
/**
 * The walks reuse the demo's own steps, so a change to their order or number changes what is
 * tested. Index 1 is taken as the details step and index 4 as the check step.
 */
const { steps: demoSteps } = content[0]!.properties as { steps: RegistrationStep[] };
const [, details, , , check] = demoSteps;

/** The demo's form, with a question that depends on another one. */
function formTemplate() {
  // The clone keeps the added condition out of the demo's shared form. Each call returns a new
  // copy, so a walk that changes its template cannot affect the next.
  const template = structuredClone(personForms.visitor.template) as { groups: { fields: object[] }[] };
  for (const field of template.groups.flatMap(({ fields }) => fields)) {
    // The question on access needs now shows only while outings is ticked, so a walk can hide a
    // question that was already answered.
    if ('key' in field && field.key === 'accessNeeds')
      Object.assign(field, { showIf: [{ name: 'entity.outings', op: 'eq', val: true }] });
  }
  return template;
}
/**
 * One list of field keys for each group of the form, which readScreen uses to tell which page is
 * on screen.
 */
const pages = formTemplate().groups.map(({ fields }) =>
  fields.map((field) => (field as { key: string }).key),
);

const find = (selector: string) => document.querySelector<HTMLInputElement>(selector);
const findAll = (selector: string) => [...document.querySelectorAll<HTMLInputElement>(selector)];

/**
 * A radio group without a choice gives undefined, a checkbox its ticked state, and anything else
 * the text of its first input or, without an input, of its textarea.
 */
function valueIn(field: Element): unknown {
  const inputs = [...field.querySelectorAll('input')];
  if (inputs.some(({ type }) => type === 'radio')) return inputs.find(({ checked }) => checked)?.value;
  if (inputs[0]?.type === 'checkbox') return inputs[0].checked;
  return (inputs[0] ?? field.querySelector('textarea'))?.value;
}

/** What the current screen says of the person. */
function readScreen(): Record<string, unknown> {
  const fields = findAll('.entityfield').map((field) => [
    /entityfield-(\w+)/.exec(field.className)?.[1] ?? '',
    valueIn(field),
  ]);
  // A page is recognised by any one of its fields. All its keys then start as undefined, so a
  // question hidden by its condition overwrites an earlier answer in the record of what was shown.
  // On screens without form fields the list is empty.
  const page = pages.find((keys) => fields.some(([key]) => keys.includes(String(key)))) ?? [];
  const networking = find('.allownetworking input');
  return {
    ...Object.fromEntries(page.map((key) => [key, undefined])),
    ...Object.fromEntries(fields),
    ...(networking && { allowNetworking: networking.checked }),
    ...(find('.registration-registersessionstep') && {
      sessionsToRegister: findAll('.session-wrapper.selected .velmar-item').map(({ id }) => id.slice(5)),
    }),
  };
}

/** No answer, an empty one and an unticked box say the same. */
const answersOf = (person: Record<string, unknown>, keys: string[]) =>
  Object.fromEntries(
    keys.map((key) => {
      // Lists are sorted and joined, since the order of choice does not matter here: workshop1
      // before visit2 and the reverse both give "visit2,workshop1". False, undefined and null
      // become an empty string.
      const value = person[key];
      return [key, Array.isArray(value) ? value.toSorted().join() : value || ''];
    }),
  );

/**
 * Six sessions, visit1 to visit3 and workshop1 to workshop3, each with one seat left of five, so
 * that fillSeat can close one by taking a single seat.
 */
const sessions = ['visit', 'workshop'].flatMap((format) =>
  [1, 2, 3].map((number) => ({ id: `${format}${number}`, title: format, format, quota: 5, registered: 4 })),
);

// The number seeds all random choices of a walk, so a failing walk can be repeated by its number.
it.each(Array.from({ length: 24 }, (_, index) => index + 1))('sends what was shown (%i)', async (seed) => {
  const random = randomFor(`visitor ${seed}`);
  // Seeds 3, 6 and so on up to 24 walk as a signed-in user, which makes 8 of the 24 walks. The
  // others start as visitors.
  const user =
    seed % 3 === 0 ? { id: 'known', firstname: 'Ada', lastname: 'Byron', mail: 'ada@example.org' } : null;
  // The person who may log in during a visitor's walk. The badge marks this record: if it turns up
  // on the platform, the two people were mixed up.
  const colleague = {
    id: 'colleague',
    firstname: 'Bo',
    mail: 'bo@example.org',
    badgeId: 'b1',
    company: 'Acme',
  };
  // What the server holds, built up from the accepted requests. For a visitor it starts empty, as
  // spreading null adds nothing.
  const platform: Record<string, unknown> = { ...user };
  let accepted = 0;

  // The check step occurs twice, once as the last of the sliced demo steps and once after
  // networking. The session step also returns at the end, so choices can change after a person was
  // created.
  const steps: RegistrationStep[] = [
    { ...details!, type: user ? 'personupdatedata' : 'personcreatedata' },
    ...demoSteps.slice(2, 5),
    // After the first confirmation, each correction is sent too.
    { type: 'personnetworking' },
    check!,
    { type: 'personregistersession', properties: demoSteps[3]?.properties },
  ];
  const { store, eventData, userData } = await renderBloc('multistepregistration', {
    user,
    event: { endDate: undefined },
    eventData: {
      sessions: structuredClone(sessions) as Partial<Session>[],
      fieldtemplates: [
        { entityName: 'Person', template: { fields: [...baseFields.Person!, ...personFields] } } as never,
      ],
    },
    properties: { entity: 'Person', steps },
    api({ method, path, body }) {
      // Form requests and reads are answered before a fate is drawn, so only writes can fail.
      if (path.endsWith('/published')) return { template: formTemplate() };
      const isOwn = path.endsWith('/person/front/me');
      if (method === 'GET') return isOwn ? (user ? platform : colleague) : undefined;
      // A visitor's registration must not be written to the signed-in person's own record, even
      // after the colleague has logged in.
      if (isOwn && !user) throw new Error('This is about somebody else.');
      // Half of the eight entries accept. The rest refuse with a status, refuse with status 200,
      // or store the person and lose the response.
      const fate = random.pick([200, 200, 200, 200, 400, 503, 'errors', 'lost']);
      if (fate === 'errors') return { hasErrors: true };
      if (fate === 400 || fate === 503) return new Response(null, { status: fate });
      // Once a person is stored, a second creation is refused, as it would be after a lost
      // response to the first.
      if (path.endsWith('/registered/front') && accepted > 0) return { error: 'alreadyexists' };
      accepted++;
      // The body comes last, so an id it contains replaces "new", and fields it omits keep their
      // stored values.
      Object.assign(platform, { id: 'new' }, JSON.parse(String(body)));
      return fate === 'lost' ? new Response(null, { status: 504 }) : { id: platform.id };
    },
  });
  await settle();

  const shown: Record<string, unknown> = {};
  // The screen is read before the click, because the click may replace it. It is read even without
  // an element to click. A toggled box is therefore recorded by the next press, at the latest by
  // the one that leaves the screen.
  const press = async (element: Element | null | undefined) => {
    Object.assign(shown, readScreen());
    if (element) fireEvent.click(element);
  };
  const typeInto = async (selector: string, texts: string[]) => {
    const input = random.pick(findAll(selector));
    if (!input || input.readOnly) return;
    fireEvent.change(input, { target: { value: random.pick(texts) } });
    fireEvent.blur(input);
  };
  // Fills only what would block the form: empty names, an empty mail address and unticked terms. A
  // field that is not on screen gives undefined rather than an empty string and is skipped.
  const goOn = async () => {
    for (const name of ['firstname', 'lastname'])
      if (find(`.entityfield-${name} input`)?.value === '')
        await typeInto(`.entityfield-${name} input`, ['Eve']);
    if (find('.entityfield-mail input')?.value === '')
      await typeInto('.entityfield-mail input', ['eve@example.org']);
    const terms = find('.entityfield-acceptsTerms input');
    if (terms && !terms.checked) await press(terms);
    await settle();
    await press(
      find('.pagedentityformnav .right button, .btnnext:enabled, .registrationstepnavbar .actions button'),
    );
  };
  const goBack = () =>
    press(find('.pagedentityformnav .previous, .btnprevious, .registrationoutcome .lightbtn'));
  // Does nothing until a visitor's person has been accepted, and nothing at all in the walks of a
  // signed-in user.
  const logIn = async () => {
    const payload = { detail: colleague, data: userData };
    if (!user && accepted > 0) await act(async () => store.dispatch({ type: 'USER_SETCURRENT', payload }));
  };
  const fillSeat = async () => {
    const session = random.pick(eventData.sessions.data);
    // Seats fill up only until a session step has been recorded. Even an empty choice ends this,
    // since an empty array is truthy.
    if (!shown.sessionsToRegister) session.registered = session.quota ?? 0;
  };
  // Repeated entries are weights: of 22 entries, 8 go on and 3 go back, so a walk tends to move
  // forward.
  const actions = [
    ...Array(8).fill(goOn),
    ...Array(3).fill(goBack),
    () => typeInto('.entityfield.type-text input', ['Léa', 'Marin', 'Zoé']),
    () => typeInto('.entityfield textarea', ['A ramp', '']),
    () => press(find('.entityfield-outings input')),
    () => press(find('.entityfield-outings input')),
    () => press(random.pick(findAll('.entityfield-meals input'))),
    () => press(find('.allownetworking input')),
    () => press(random.pick(findAll('.session-wrapper.clickable'))),
    () => press(random.pick(findAll('.session-wrapper.clickable'))),
    fillSeat,
    logIn,
    () => act(() => store.dispatch(i18nActions.loadLanguage(random.pick(['en', 'fr'])))),
  ];

  const isAtEnd = () => Boolean(find('.sendregistrationdata'));
  // A walk takes at least 120 turns and goes on until something was accepted, so it cannot pass
  // without a comparison.
  for (let turn = 0; turn < 120 || accepted === 0; turn++) {
    const before = accepted;
    const wasAtEnd = isAtEnd();
    // Read before the action, which may itself switch the language.
    const language = store.getState().i18n.currentLanguageCode;
    const action = random.pick(actions);
    await action();
    await settle();
    // Going on from the check step tells the person that all is registered, so the platform is
    // compared then too, even if this turn had no newly accepted request.
    const isConfirmed = action === goOn && wasAtEnd && !isAtEnd();
    if (accepted === before && !isConfirmed) continue;
    const keys = Object.keys(shown);
    expect(answersOf(platform, keys)).toEqual(answersOf(shown, keys));
    expect(platform.badgeId).toBeUndefined();
    if (!user) expect(platform.preferredLanguage).toBe(language);
  }
});
