// @vitest-environment jsdom
import { fireEvent } from '@testing-library/react';
import { expect, it } from 'vitest';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { PictureGalleryFullItem } from './PictureGalleryFullItem.tsx';

// The thumbnail is the background of the photo's own element. A failed load must leave it there,
// and only a successful one clears it. The test fires both events itself.
it('shows the thumbnail of a photo until the photo has loaded', async () => {
  await renderInApp(<PictureGalleryFullItem item={{ thumbnail: 'small.jpg', picture: 'photo.jpg' }} />);
  const photo = document.querySelector('img')!;
  fireEvent.error(photo);
  expect(photo.style.backgroundImage).toContain('small.jpg');
  fireEvent.load(photo);
  expect(photo.style.backgroundImage).toBe('');
});
