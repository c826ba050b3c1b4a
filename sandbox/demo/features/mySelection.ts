/** A page with the user's sessions and favourite exhibitors. */
import type { DemoFeature } from '../feature.ts';
import { action, menuEntry, page } from '../templates/parts.ts';
import { sortBy, teaser } from '../templates/teasers.ts';
import { bag } from '../text.ts';

/**
 * Puts two teasers on one page for the second event, the user's agenda and the favourite
 * exhibitors, and adds a personal menu entry that leads there. Both set `allowEmpty` with a
 * message of their own, so that a user who has picked nothing yet reads what to do.
 */
const title = bag('My selection', 'Ma sélection');

const sessions = teaser(
  'my-sessions',
  'teasersessions',
  bag('My sessions', 'Mes sessions'),
  {
    template: 'sessionitem',
    onlyFavorites: true,
    ...sortBy('timeslots[0].startDate'),
    allowEmpty: true,
    emptyMessage: bag('Nothing in your agenda yet.', 'Rien dans votre agenda pour l’instant.'),
  },
  { actions: [action(bag('Whole programme', 'Tout le programme'), { target: 'allsessions' })] },
);

const exhibitors = teaser(
  'my-exhibitors',
  'teaserexhibitors',
  bag('My exhibitors', 'Mes exposants'),
  {
    template: 'exhibitoritem',
    showFavorites: true,
    ...sortBy('name'),
    allowEmpty: true,
    emptyMessage: bag('Star the stands you want to visit.', 'Marquez d’une étoile les stands à visiter.'),
  },
  { actions: [action(bag('All exhibitors', 'Tous les exposants'), { target: 'allexhibitors' })] },
);

export const feature: DemoFeature = {
  // The selection belongs to a user, so the page requires a login. The key `my-selection` must be
  // the same in the page and in the menu entry.
  second: () => ({
    contentPages: { 'my-selection': page(title, [sessions, exhibitors], { requireConnexion: true }) },
    menuEntries: { personal: [[30, menuEntry(title, 'star-outline', { content: 'my-selection' })]] },
  }),
};
