// @vitest-environment jsdom
import { render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { QRCode } from './QRCode.tsx';

it('stays empty for a text that no code can hold', () => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null);
  // 2953 bytes are the most that a code of level L, the default, can hold; with one more, encoding
  // fails and the role disappears.
  const { rerender } = render(<QRCode text={'a'.repeat(2953)} label="Link" />);
  screen.getByRole('img', { name: 'Link' });
  rerender(<QRCode text={'a'.repeat(2954)} label="Link" />);
  expect(screen.queryByRole('img')).toBeNull();
});
