// @vitest-environment jsdom
import { act, useContext } from 'react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { getLogger } from '#app/helpers/logging.ts';
import { openEvent } from '#app/testing/fakeEvent.ts';
import { click, drawInEvent, textsOf } from '#app/testing/fakePage.tsx';
import { Loadable, LoadableContext } from './Loadable.tsx';

const Hello = ({ name }: { name: string }) => <p>Hello {name}</p>;

it('can be asked again for what could not be fetched', async () => {
  const logged = vi.spyOn(getLogger('Routing'), 'error').mockReturnValue();
  const load = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(Hello);
  await drawInEvent(openEvent([]), () => <Loadable component={load} componentProps={{ name: 'Ada' }} />);
  expect(logged).toHaveBeenCalledOnce();
  await click('[role="alert"] button');
  expect(textsOf('p:not([role="alert"] *)')).toEqual(['Hello Ada']);
});

it('keeps a component under the indicator until that is ready', async () => {
  const Slow = Object.assign(
    () => {
      const loading = useContext(LoadableContext);
      return <button type="button" id="ready" onClick={loading?.ready} />;
    },
    { waitForReady: true },
  );
  const isLoading = () => document.querySelector('.loadablecomponentloader') !== null;
  vi.useFakeTimers();
  onTestFinished(() => {
    vi.useRealTimers();
  });
  await drawInEvent(openEvent([]), () => <Loadable component={async () => Slow} componentProps={{}} />);
  expect(isLoading()).toBe(true);
  await click('#ready');
  await act(async () => vi.advanceTimersByTime(1000));
  expect(isLoading()).toBe(false);
});
