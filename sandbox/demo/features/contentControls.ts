/** Content controls and media: onboarding, galleries, videos, toolbars, QR codes. */
import type { DemoFeature } from '../feature.ts';

export const feature: DemoFeature = {};
