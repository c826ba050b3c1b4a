// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { RecaptchaEditor } from './RecaptchaEditor.tsx';

// A `grecaptcha` left over from the first test would count as ready at once in the second, which
// needs a script that fails.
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
  expect(document.querySelector('script')?.src).toBe('https://captcha.test/recaptcha/api.js');

  // The widget number 0 is falsy but valid, so the resets expected below also prove that only
  // `undefined` counts as not rendered.
  const service = { render: vi.fn().mockReturnValue(0), reset: vi.fn() };
  vi.stubGlobal('grecaptcha', service);
  // The service is looked for every 1000 ms, so this spans several checks, yet only one may
  // render.
  act(() => vi.advanceTimersByTime(3000));
  expect(service.render).toHaveBeenCalledExactlyOnceWith(
    'g-recaptcha',
    expect.objectContaining({ sitekey: 'site-key' }),
  );

  const onChange = vi.fn();
  rerender(editor(onChange));
  // The service keeps the callback from its single render, which must still reach the handler
  // passed later.
  service.render.mock.lastCall?.[1].callback('token');
  expect(onChange).toHaveBeenCalledWith('captcha', 'token');

  unmount();
  // The first reset follows the rendering, through `onloadCallback`; the second is the clean-up on
  // removal. The editor's own reset on mounting finds no widget yet and calls nothing.
  expect(service.reset.mock.calls).toEqual([[0], [0]]);
});

it('offers to load a lost script again', async () => {
  vi.stubGlobal('velmar', { config: { recaptchaUrl: 'https://lost.test' } });
  const field = { key: 'captcha', type: 'recaptcha', value: 'site-key' };
  render(<RecaptchaEditor entityFieldFormTemplate={field} fieldTemplate={field} onChange={vi.fn()} />);
  const script = () => document.querySelector('script[src^="https://lost.test"]');
  // jsdom does not fetch scripts by default, so the failure is dispatched by hand.
  act(() => void script()?.dispatchEvent(new Event('error')));
  const retry = await screen.findByRole('button');
  const service = { render: vi.fn(), reset: vi.fn() };
  vi.stubGlobal('grecaptcha', service);
  act(() => retry.click());
  await expect.poll(() => service.render.mock.calls).toHaveLength(1);
});
