// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { useState } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { Field } from './Field.tsx';
import { SearchField } from './SearchField.tsx';
import { Tabs } from './Tabs.tsx';

afterEach(cleanup);

/**
 * Starts on the middle tab, so that the first Tab key shows that the tab stop is the selected tab
 * and not simply the first one.
 */
function Days() {
  const [day, setDay] = useState('Tue');
  const tabs = ['Mon', 'Tue', 'Wed'].map((id) => ({ id, label: id }));
  return (
    <Tabs tabs={tabs} selected={day} onSelect={setDay}>
      {day}
    </Tabs>
  );
}

function Search() {
  const [text, setText] = useState('Ada');
  return <SearchField label="Speakers" value={text} onChange={setText} />;
}

it('moves through tabs with the keyboard, as a single tab stop', async () => {
  render(<Days />);
  // The order matters, as each key starts where the one before has ended: End goes to index 2,
  // ArrowRight wraps to 0, ArrowLeft wraps back to 2, and Home returns to 0.
  const steps = { Tab: 'Tue', End: 'Wed', ArrowRight: 'Mon', ArrowLeft: 'Wed', Home: 'Mon' };
  for (const [key, name] of Object.entries(steps)) {
    await userEvent.keyboard(`{${key}}`);
    expect(document.activeElement).toBe(screen.getByRole('tab', { name, selected: true }));
  }
  // The unselected tabs have the tab index -1, so one Tab leaves the list for the panel, which is
  // focusable itself.
  await userEvent.tab();
  expect(document.activeElement).toBe(screen.getByRole('tabpanel', { name: 'Mon' }));
});

it('clears a search by its button or by Escape, and keeps the focus until Enter', async () => {
  // Records the keys that bubble out of the field, as a surrounding popover would get them.
  const onKeyAround = vi.fn();
  render(
    <form onKeyDown={({ key }) => onKeyAround(key)}>
      <Search />
    </form>,
  );
  const input = screen.getByRole<HTMLInputElement>('searchbox', { name: 'Speakers' });
  // The clear button exists only while there is text, so this query needs the initial "Ada".
  await userEvent.click(screen.getByRole('button'));
  expect([input.value, document.activeElement]).toEqual(['', input]);
  // The first Escape removes the "b" and is stopped in the field. The second finds no text and
  // gets through, hence a single "Escape" below.
  await userEvent.keyboard('b{Escape}{Escape}');
  expect(input.value).toBe('');
  expect(onKeyAround.mock.calls.flat()).toEqual(['b', 'Escape']);
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement).toBe(document.body);
});

it('ties the label, hint and error of a field to its control', () => {
  const field = (error?: string) => (
    <Field label="E-mail" hint="For your badge" required error={error}>
      {(control) => <input {...control} />}
    </Field>
  );
  const { rerender } = render(field());
  const input = screen.getByRole('textbox', { name: 'E-mail', description: 'For your badge' });
  expect([input.ariaRequired, input.ariaInvalid]).toEqual(['true', null]);
  rerender(field('Missing'));
  // The error comes before the hint because `aria-describedby` lists its id first.
  expect(screen.getByRole('textbox', { description: 'Missing For your badge' }).ariaInvalid).toBe('true');
});
