/*
 * Loads section components on request and remembers them by their section object, so that a frame
 * can find one that is already there. Opening a section also schedules the loading of the rest.
 */
import { getLogger } from '#app/helpers/logging.ts';
import { type MySpaceSection, type SectionComponent, sections } from './sections.ts';

const prefetchDelay = 200;

export const loadedSections = new Map<MySpaceSection, SectionComponent>();

async function load(section: MySpaceSection): Promise<SectionComponent> {
  const component = await section.load();
  loadedSections.set(section, component);
  return component;
}

/**
 * A failure is only logged. The section stays out of the map, so the next prefetch or visit tries
 * it again.
 */
function prefetch(): void {
  for (const section of sections.filter((section) => !loadedSections.has(section))) {
    load(section).catch((error) => getLogger('Routing').info(`cannot prefetch ${section.name}`, error));
  }
}

/** Loads a section, and shortly afterwards the others. */
export async function loadSection(section: MySpaceSection): Promise<SectionComponent> {
  const component = await load(section);
  setTimeout(prefetch, prefetchDelay);
  return component;
}
