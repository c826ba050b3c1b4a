// @vitest-environment jsdom
import { cleanup, screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { afterEach, expect, it, vi } from 'vitest';
import { entry, field, renderForm } from '../fakeForm.tsx';
import './DateFieldEditors.tsx';

// Each test looks for the only text box on the page, so the previous form must be gone.
afterEach(cleanup);

it('stores the time zero where the day starts at one o’clock, because clocks change at midnight', async () => {
  vi.stubEnv('TZ', 'America/Santiago');
  // Checks the premise of the test: month 8 is September, and this day must really lack its
  // midnight.
  expect(new Date(2026, 8, 6).getHours()).toBe(1);
  const form = renderForm([field('day', 'date')]);
  const input = await screen.findByRole<HTMLInputElement>('textbox');
  await userEvent.type(input, '09/06/2026{Tab}');
  // Formatting the hour of the parsed day would give `T01:00:00` instead.
  expect(form.reported().entity).toEqual({ day: '2026-09-06T00:00:00' });
  expect(input.value).toBe('09/06/2026');
  vi.unstubAllEnvs();
});

it('shows the date that it keeps once its text was deleted', async () => {
  const form = renderForm([field('day', 'date')], undefined, { entityValue: { day: '2031-06-14T00:00:00' } });
  const input = await screen.findByRole<HTMLInputElement>('textbox');
  await userEvent.clear(input);
  expect(input.value).toBe('');
  await userEvent.tab();
  // The empty list shows that neither deleting the text nor leaving the field reported a change.
  expect([input.value, form.onValueChanged.mock.calls]).toEqual(['06/14/2031', []]);
});

/**
 * Leaves the field with a year of three digits. The form has two pages with the field on the first
 * only, so that a test can turn to a page without it.
 */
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
  // The digit is added to the text left behind, which becomes `06/14/2031` and is reported before
  // the field is left again.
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
  // The Tab key has moved the focus away. While the field has the focus, the picker would keep the
  // typed text.
  form.update({ entityValue: { day: '2031-01-02T00:00:00' } });
  expect([input.value, form.validated()?.isValid]).toEqual(['01/02/2031', true]);
});
