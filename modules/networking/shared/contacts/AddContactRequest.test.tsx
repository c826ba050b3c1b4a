// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { fill } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { AddContactRequest } from './AddContactRequest.tsx';

// "four" is one character short and "a few" has exactly the required five. Five spaces are long
// enough but blank, so length alone must not enable the button.
it.each([
  ['four', true],
  ['a few', false],
  ['     ', true],
])('a request with the message "%s" cannot be sent: %s', async (message, isDisabled) => {
  await renderInApp(<AddContactRequest targetPerson={{ id: 'p2' }} onCompleted={() => {}} />);
  await fill('textarea', message);
  expect(screen.getByRole('button', { name: 'Send' })).toHaveProperty('disabled', isDisabled);
});
