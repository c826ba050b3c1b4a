/*
 * Defines the sections of the user's space and the conditions under which they open. The menu and
 * the routes both filter this one list, and the loader goes through it to fetch what is still
 * absent. A section opens only if its settings enable it and its gate allows it.
 */
import type { ComponentType } from 'react';
import { loadAsyncItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import type { MySpaceGates } from '../mySpaceGates.ts';
import type { MySpacePendings, MySpaceProperties, MySpaceSectionProps } from '../mySpaceTypes.ts';

export type SectionComponent = ComponentType<MySpaceSectionProps>;

export interface MySpaceSection {
  /**
   * Serves also as the key of the section's settings and as the ending of its label's text key, so
   * renaming one affects both.
   */
  name: 'profile' | 'networking' | 'messages' | 'agenda';
  /** Appended to the page's path. */
  path: string;
  icon: string;
  /**
   * The counter to show beside the menu entry. The profile has none.
   */
  badge?: keyof MySpacePendings;
  isAllowed(gates: MySpaceGates): boolean;
  /**
   * Imports the code on demand, so a section costs nothing until it is opened or prefetched.
   */
  load(): Promise<SectionComponent>;
}

/** In the menu's order. */
export const sections: MySpaceSection[] = [
  {
    name: 'profile',
    path: '',
    icon: 'velmar-user',
    isAllowed: () => true,
    load: async () => (await import('../profile/MySpaceProfile.tsx')).MySpaceProfile,
  },
  {
    name: 'networking',
    path: '/networking',
    icon: 'velmar-networking',
    badge: 'pendingNetworking',
    isAllowed: ({ hasNetworking }) => hasNetworking,
    load: async () => (await import('../networking/MySpaceNetworking.tsx')).MySpaceNetworking,
  },
  {
    name: 'messages',
    path: '/messages',
    icon: 'velmar-chat',
    badge: 'pendingMessages',
    isAllowed: ({ hasNetworking }) => hasNetworking,
    load: async () => (await import('../messages/messagesSection.tsx')).loadMySpaceMessages(),
  },
  {
    name: 'agenda',
    path: '/agenda',
    icon: 'velmar-calendar',
    badge: 'pendingAgendas',
    // Either gate is enough, so favorites open the agenda even without networking.
    isAllowed: ({ hasNetworking, hasFavorites }) => hasNetworking || hasFavorites,
    // The buttons start loading before the import, so the two run side by side. Their failure is
    // turned into undefined, which leaves the agenda's own import as the one that can reject.
    load: async () => {
      // The rows' buttons, without which the rows would grow a moment later. If they fail, each row offers a retry.
      const buttons = loadAsyncItemTemplatePart('agendaitemactions').catch(() => undefined);
      const [{ MySpaceAgenda }] = await Promise.all([import('../agenda/MySpaceAgenda.tsx'), buttons]);
      return MySpaceAgenda;
    },
  },
];

/** The sections that have a route. */
export const getOpenSections = (properties: MySpaceProperties | undefined, gates: MySpaceGates) =>
  sections.filter(({ name, isAllowed }) => properties?.[name]?.enabled && isAllowed(gates));
