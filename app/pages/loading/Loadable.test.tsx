// @vitest-environment jsdom
import { useContext } from 'react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { getLogger } from '#app/helpers/logging.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { renderInEvent } from '#app/testing/fakePage.tsx';
import { advanceTimers, click, textsOf } from '#app/testing/interactions.ts';
import { Loadable, LoadableContext } from './Loadable.tsx';

const Hello = ({ name }: { name: string }) => <p>Hello {name}</p>;

it('offers a retry when loading fails', async () => {
  // The spy works because getLogger returns the same object for 'Routing' here and in
  // Loadable.tsx.
  const logged = vi.spyOn(getLogger('Routing'), 'error').mockReturnValue();
  // The first call rejects and later ones resolve, so only a second load can show the greeting.
  const load = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(Hello);
  await renderInEvent(openEvent([]), () => <Loadable component={load} componentProps={{ name: 'Ada' }} />);
  expect(logged).toHaveBeenCalledOnce();
  await click('[role="alert"] button');
  // The selector skips paragraphs of the error message, which may still be fading out.
  await expect.poll(() => textsOf('p:not([role="alert"] *)')).toEqual(['Hello Ada']);
});

it('keeps the loading indicator until the component is ready', async () => {
  // The flag sits on the component itself, which Loadable reads in addition to its own
  // `waitForReady` prop.
  const Slow = Object.assign(
    () => {
      const loading = useContext(LoadableContext);
      return <button type="button" id="ready" onClick={loading?.ready} />;
    },
    { waitForReady: true },
  );
  const isLoading = () => document.querySelector('.loadablecomponentloader') !== null;
  vi.useFakeTimers();
  // Restores real timers even when an expectation fails.
  onTestFinished(() => {
    vi.useRealTimers();
  });
  await renderInEvent(openEvent([]), () => <Loadable component={async () => Slow} componentProps={{}} />);
  // The component is already rendered here, but `isReady` is still false, so the indicator stays
  // beside it.
  expect(isLoading()).toBe(true);
  await click('#ready');
  // The indicator leaves the document only after its fade, which runs on the fake clock.
  await advanceTimers(1000);
  expect(isLoading()).toBe(false);
});
