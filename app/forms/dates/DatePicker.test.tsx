// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import dayjs, { type Dayjs } from 'dayjs';
import { useState } from 'react';
import { expect, it } from 'vitest';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { DatePicker } from './DatePicker.tsx';
import type { DatePickerProps } from './datePickerTypes.ts';

/**
 * Plays the owner of the value: it passes back what the picker saves, because the picker takes its
 * selected value from its props.
 */
function Host(props: DatePickerProps) {
  const [selected, setSelected] = useState(props.selected);
  function save(value: Dayjs | null) {
    props.onChange(value);
    setSelected(value);
  }
  return <DatePicker {...props} selected={selected} onChange={save} />;
}

/**
 * `saved` keeps growing while a test goes on. A cleared value is recorded as `undefined`.
 */
async function renderPicker(props: Omit<DatePickerProps, 'onChange'>, language = 'en') {
  const saved: (string | undefined)[] = [];
  const onChange = (value: Dayjs | null) => saved.push(value?.format('YYYY-MM-DD HH:mm'));
  await renderInApp(<Host {...props} onChange={onChange} />, { language });
  return { saved, field: screen.getByRole<HTMLInputElement>('textbox') };
}

/**
 * A string must match the whole name, so `2019` finds the year button and not a day whose label
 * contains the year. Days are looked up by a pattern, as their labels start with the weekday.
 */
const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });
const press = (name: string | RegExp) => userEvent.click(button(name));
const today = () => dayjs().format('YYYY-MM-DD');
/**
 * The ends have a time of day: May 10 can be picked, but 07:00 on that day is too early.
 */
const range = { minDate: dayjs('2019-05-10T09:00'), maxDate: dayjs('2019-05-20T18:00') };

it('lets a time be typed key by key, and reformats it only when the field is left', async () => {
  const { saved, field } = await renderPicker({ type: 'time' });
  await userEvent.type(field, '09:05 pm');
  expect(field.value).toBe('09:05 pm');
  await userEvent.tab();
  expect(field.value).toBe('9:05 PM');
  // Texts that were readable along the way may have been saved too, so only the last value counts.
  expect(saved.at(-1)).toBe(`${today()} 21:05`);
});

it('keeps and explains a typed date outside the range', async () => {
  const { saved, field } = await renderPicker({ type: 'date', ...range }, 'fr');
  // French puts the day first, so this is May 21, one day after the end of the range.
  await userEvent.type(field, '21/05/2019{Tab}');
  expect(screen.getByRole('alert').textContent).toBe('Choisissez entre le 10/05/2019 et le 20/05/2019');
  expect([field.value, field.getAttribute('aria-invalid'), saved]).toEqual(['21/05/2019', 'true', []]);
});

it('goes from the year to the month to the day, and clears', async () => {
  const { saved, field } = await renderPicker({ type: 'date', selected: dayjs('2019-05-31T14:05') });
  await userEvent.click(field);
  await press('2019');
  await press('2020');
  await press('February');
  // This day is picked from the grid of February, which also shows the first days of March.
  await press(/March 1, 2020/);
  await press('Clear');
  // Choosing a year or a month saves nothing. The 14:05 of the first value is gone, because a date
  // is saved as the start of its day.
  expect(saved).toEqual(['2020-03-01 00:00', undefined]);
});

it('saves today when closed after the today button, but not at the next closing', async () => {
  const { saved, field } = await renderPicker({ type: 'date', selected: dayjs('2019-05-31') });
  await userEvent.click(field);
  await press('Today');
  await userEvent.keyboard('{Escape}');
  await userEvent.click(field);
  await userEvent.keyboard('{Escape}');
  // The button only marks today, and closing saves it. Saving removes the mark, so the second
  // Escape adds no entry.
  expect(saved).toEqual([`${today()} 00:00`]);
});

it('saves a time outside the range only once the owner has accepted it', async () => {
  const onValidation = async (value: Dayjs) => value.hour() === 7;
  const { saved, field } = await renderPicker({ type: 'datetime', ...range, onValidation });
  await userEvent.click(field);
  // A click on this day must do nothing, as it lies before the range. Had it been accepted, the
  // time tab would have replaced the days, and the next click would find no May 10.
  await press(/May 9, 2019/);
  await press(/May 10, 2019/);
  await userEvent.keyboard('{ArrowDown}{Enter}');
  // The owner has refused the time chosen so far. The next ArrowDown leads to 07:00, which it
  // accepts although the range starts at 09:00.
  expect(button('Save').disabled).toBe(true);
  await userEvent.keyboard('{ArrowDown}');
  await press('Save');
  expect(saved).toEqual(['2019-05-10 07:00']);
});
