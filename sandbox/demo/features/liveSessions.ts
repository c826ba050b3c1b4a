/** Live sessions. */
import type { DemoFeature } from '../feature.ts';

export const feature: DemoFeature = {};
