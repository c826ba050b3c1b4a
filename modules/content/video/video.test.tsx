// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { click } from '#app/testing/interactions.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';
import { type CmsVideoSettings, getVideoUrl } from './videoSource.ts';

// A file URL wins over the other sources, and one that exists only in French ends the search with
// undefined, even beside a customPlayerUrl. A Dailymotion id in French only is skipped instead, so
// the YouTube id is used.
it.each<[CmsVideoSettings, string, string | undefined]>([
  [{ url: 'a.mp4', youtube: { id: 'y' } }, 'https:', 'a.mp4'],
  [{ url: { fr: 'a.mp4' }, customPlayerUrl: 'player' }, 'https:', undefined],
  [{ customPlayerUrl: { en: 'player' } }, 'https:', 'player'],
  [{ dailymotion: { id: 'd' } }, 'https:', '//www.dailymotion.com/embed/video/d'],
  [{ dailymotion: { id: 'd' } }, 'file:', 'https://www.dailymotion.com/embed/video/d'],
  [{ dailymotion: { id: { fr: 'd' } }, youtube: { id: 'y' } }, 'https:', 'https://www.youtube.com/watch?v=y'],
  [{ dailymotion: { id: { fr: 'd' } } }, 'https:', undefined],
])('finds the URL of %j in English on a page served by %s', (video, protocol, url) => {
  expect(getVideoUrl(video, 'en', protocol)).toBe(url);
});

// The thumbnail also wins over a poster set in the properties.
it('replaces the frame of a YouTube video by its thumbnail, which opens it outside the app', async () => {
  // Replaces window.open, so that the click opens nothing and its URL can be read from the first
  // call.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await renderBloc('video', { properties: { youtube: { id: 'y' }, poster: 'ignored.jpg' } });
  const poster = screen.getByRole('button', { name: 'Play the video' });
  expect(poster.style.backgroundImage).toContain('https://img.youtube.com/vi/y/0.jpg');
  expect(document.querySelector('iframe')).toBeNull();
  await click(poster);
  expect(open.mock.calls[0]?.[0]).toBe('https://www.youtube.com/watch?v=y');
});

// Without an English id there is neither a thumbnail nor a URL, so only the frame is left.
it('offers no play button for a video that other languages have', async () => {
  await renderBloc('video', { properties: { youtube: { id: { fr: 'y' } } } });
  expect(screen.queryByRole('button')).toBeNull();
});

// getFrameUrl adds mute=1 to the plain Dailymotion URL. The javascript: URL does not pass
// safeExternalUrl, so the frame has no src attribute and getAttribute gives null.
it.each([
  [{ dailymotion: { id: 'd' } }, '//www.dailymotion.com/embed/video/d?mute=1'],
  [{ customPlayerUrl: 'javascript:alert(1)' }, null],
])('gives the frame of %j the source %s', async (properties, source) => {
  await renderBloc('video', { properties });
  expect(screen.getByTitle('Video player').getAttribute('src')).toBe(source);
});
