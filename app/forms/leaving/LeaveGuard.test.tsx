// @vitest-environment jsdom
import '#app/testing/noLayout.ts';
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { createMemoryHistory } from 'history';
import { type ReactNode, useState } from 'react';
import { afterEach, expect, it } from 'vitest';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { Router } from '#app/components/router.tsx';
import { click, fill, press } from '#app/testing/interactions.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { EntityForm } from '../EntityForm.tsx';
import { entry, field, InEnglish } from '../fakeForm.tsx';
import type { EntityFormProps } from '../formTypes.ts';

// Unmounts the tree of the finished test; a form left in the document would add its own matches to
// the label and selector queries of the next one.
afterEach(cleanup);

/**
 * `vegan` and `news` are both booleans, but `vegan` is shown as a yes/no question, where "No" is
 * an answer of its own.
 */
const entityTemplate = { fields: [field('name'), field('vegan', 'bool'), field('news', 'bool')] };
const entityFormTemplate = [{ fields: [entry('name'), entry('vegan', { type: 'yesno' }), entry('news')] }];

/**
 * Keeps the entity in state, so that an edit comes back to the form as its new value. `props` is
 * spread first: a test can add `hasUnsavedChanges`, but can't replace the templates or the entity.
 */
function Form(props: Partial<EntityFormProps>) {
  const [entity, setEntity] = useState<OpenRecord>({ name: 'Ada' });
  return (
    <EntityForm
      {...props}
      entityTemplate={entityTemplate}
      entityFormTemplate={entityFormTemplate}
      entityValue={entity}
      onValueChanged={setEntity}
    />
  );
}

function Modal(props: Partial<EntityFormProps>) {
  const [isOpen, setOpen] = useState(true);
  return (
    <Popover show={isOpen} onhide={() => setOpen(false)}>
      <Form {...props} />
    </Popover>
  );
}

/**
 * Both forms stand under one history, so their unsaved work ends up in the same `LeaveQuestion`.
 */
const TwoForms = () => (
  <>
    <Form />
    <Form />
  </>
);

/**
 * Starts on the second of two history entries, so that Back has `/home` to go to. `hasLeft` covers
 * both ways out: another path, or a dismissed popover that holds the form. Asking for
 * `.entityform` keeps the dismissal of the question's own popover from counting.
 */
async function open(content: ReactNode) {
  const history = createMemoryHistory({ initialEntries: ['/home', '/me'], initialIndex: 1 });
  render(<Router history={history}>{content}</Router>, { wrapper: InEnglish });
  await screen.findAllByLabelText('name');
  const hasLeft = () =>
    history.location.pathname !== '/me' ||
    document.querySelector('.popover-shell.dismiss .entityform') !== null;
  return { history, hasLeft };
}

type Opened = Awaited<ReturnType<typeof open>>;
const back = ({ history }: Opened) => act(async () => history.back());
const link = ({ history }: Opened) => act(async () => history.push('/programme'));
const esc = () => press('Escape');
const backdrop = async () =>
  void fireEvent.click(document.querySelector('.popover-overlay') as Element, { clientX: 200 });
const typed = () => fill('[name=name]', 'Grace');

it.each([
  ['a page by Back', Form, back],
  ['a page by a link', Form, link],
  ['a page with two forms, asking once', TwoForms, link],
  ['a modal by Escape', Modal, esc],
  ['a modal by its backdrop', Modal, backdrop],
])('asks before what was typed is lost by leaving %s', async (_way, Content, leave) => {
  const opened = await open(<Content />);
  // With two forms both get unsaved work, not just the first.
  for (const input of screen.getAllByLabelText('name')) await fill(input, 'Grace');
  await leave(opened);
  await screen.findByText('Unsaved changes');
  expect(opened.hasLeft()).toBe(false);
  await click(screen.getByRole('button', { name: 'Yes' }));
  // Polled, because the navigation or the closing goes on only after the promise of the answer has
  // resolved.
  await expect.poll(opened.hasLeft).toBe(true);
  expect(screen.getAllByText('Unsaved changes')).toHaveLength(1);
});

// Unsaved work is a difference from the initial entity, not a trace of typing: "Ada" to "Grace"
// and back to "Ada" asks nothing. In the last case the text does differ, and `hasUnsavedChanges`
// overrules that.
it.each([
  ['nothing was typed', {}, async () => {}],
  ['the text is as before', {}, () => typed().then(() => fill('[name=name]', 'Ada'))],
  ['a box is unticked again', {}, () => click('[name=news]').then(() => click('[name=news]'))],
  ['all was saved', { hasUnsavedChanges: () => false }, typed],
])('asks nothing if %s', async (_case, props, edit) => {
  const opened = await open(<Form {...props} />);
  await edit();
  await link(opened);
  expect(opened.hasLeft()).toBe(true);
});

// Going from no answer to "No" counts as a change, whereas ticking and unticking `news` does not.
it('asks before the answer "No" is lost', async () => {
  const opened = await open(<Form />);
  await click('.no input');
  await link(opened);
  expect(opened.hasLeft()).toBe(false);
});

it('lets a change of query or language pass, and asks before a reload', async () => {
  const { history } = await open(<Form />);
  await typed();
  await act(async () => history.push('/me?step=2'));
  // `guardPage` lets a REPLACE through whatever its path; the push before it passes because its
  // pathname is still `/me`.
  await act(async () => history.replace('/fr/me'));
  expect(history.location.pathname).toBe('/fr/me');
  // Without `cancelable`, `preventDefault` would have no effect and `defaultPrevented` would stay
  // false.
  const reload = new Event('beforeunload', { cancelable: true });
  window.dispatchEvent(reload);
  expect(reload.defaultPrevented).toBe(true);
});
