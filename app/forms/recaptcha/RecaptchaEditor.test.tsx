// @vitest-environment jsdom
import { act, render } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { RecaptchaEditor } from './RecaptchaEditor.tsx';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('waits for a late script, reports the token to its latest handler, and resets when removed', () => {
  vi.useFakeTimers();
  vi.stubGlobal('velmar', { config: { recaptchaUrl: 'https://captcha.test' } });
  const field = { key: 'captcha', type: 'recaptcha', value: 'site-key' };
  const editor = (onChange: () => void) => (
    <RecaptchaEditor entityFieldFormTemplate={field} fieldTemplate={field} onChange={onChange} />
  );
  const { rerender, unmount } = render(editor(vi.fn()));
  expect(document.querySelector('script')?.src).toBe('https://captcha.test/recaptcha/api');

  const service = { render: vi.fn().mockReturnValue(0), reset: vi.fn() };
  vi.stubGlobal('grecaptcha', service);
  act(() => vi.advanceTimersByTime(3000));
  expect(service.render).toHaveBeenCalledExactlyOnceWith(
    'g-recaptcha',
    expect.objectContaining({ sitekey: 'site-key' }),
  );

  const onChange = vi.fn();
  rerender(editor(onChange));
  service.render.mock.lastCall?.[1].callback('token');
  expect(onChange).toHaveBeenCalledWith('captcha', 'token');

  unmount();
  expect(service.reset.mock.calls).toEqual([[0], [0]]);
});
