// @vitest-environment jsdom
import { cleanup, screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { afterEach, expect, it } from 'vitest';
import { entry, field, renderForm } from '../fakeForm.tsx';
import './DateFieldEditors.tsx';

afterEach(cleanup);

async function formWithUnreadableDate() {
  const form = renderForm([field('day', 'date')], undefined, {
    entityFormTemplate: [{ fields: [entry('day')] }, { fields: [] }],
    showGroup: 0,
  });
  const input = await screen.findByRole<HTMLInputElement>('textbox');
  await userEvent.type(input, '06/14/203{Tab}');
  expect(form.validated()?.validations).toEqual([{ field: 'day', error: 'invalid' }]);
  return { form, input };
}

it('keeps the form invalid until an unreadable date is corrected', async () => {
  const { form, input } = await formWithUnreadableDate();
  await userEvent.type(input, '1');
  expect(form.reported()).toMatchObject({ entity: { day: '2031-06-14T00:00:00' }, state: { isValid: true } });
});

it('does not block another page with an unreadable date', async () => {
  const { form } = await formWithUnreadableDate();
  form.update({ showGroup: 1 });
  expect(form.validated()?.isValid).toBe(true);
});

it('replaces an unreadable date with a value from outside', async () => {
  const { form, input } = await formWithUnreadableDate();
  form.update({ entityValue: { day: '2031-01-02T00:00:00' } });
  expect([input.value, form.validated()?.isValid]).toEqual(['01/02/2031', true]);
});
