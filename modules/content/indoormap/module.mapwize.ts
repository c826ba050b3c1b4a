/*
 * Registers `ShowOnMap` as an item template part and re-exports `openMapWize`.
 */
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { ShowOnMap } from './ShowOnMap.tsx';

export { openMapWize } from './openMapWize.ts';

registerItemTemplatePart('showonmap', ShowOnMap);
