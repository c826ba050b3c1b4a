// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { expect, it } from 'vitest';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import '../teasers/module.commonteasers.ts';
import { runningEvent } from '../testing/fakeContent.ts';

it.each(['sessionitemaction', 'sessionmessageitemaction', 'exhibitoritemaction'])(
  'a double click on the button of %s adds, and does not take out again',
  async (type) => {
    // The type doubles as the record's id, so each case works on a record of its own.
    await renderInApp(<ItemTemplate template={{ type }} data={{ id: type }} />, { event: runningEvent() });
    const button = screen.getByRole('button');
    // The delay spreads the double click over time, as a hand would. If the second click were
    // handled too, it would undo the first and `checked` would be gone.
    await userEvent.dblClick(button, { delay: 20 });
    expect([...button.classList]).toContain('checked');
  },
);
