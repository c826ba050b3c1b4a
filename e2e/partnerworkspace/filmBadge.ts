import { type Journey, signIn } from '../browser.ts';
import type { FakeCamera } from './fakeCamera.ts';

/** Holds a demo user's badge, as their own app renders it, before the camera. */
export async function filmBadge(journey: Journey, camera: FakeCamera, name: string): Promise<void> {
  const page = await journey.open('/content/badge');
  await signIn(page, name);
  await camera.film(page.getByRole('img', { name: 'Badge' }));
  await page.context().close();
}
