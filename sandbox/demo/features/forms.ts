/** Forms and file uploads. */
import type { DemoFeature } from '../feature.ts';

export const feature: DemoFeature = {};
