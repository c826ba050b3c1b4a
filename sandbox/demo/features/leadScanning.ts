/** The scan screen. */
import type { DemoContent, DemoFeature } from '../feature.ts';
import { bloc, type Config, content, forExhibitors, menuEntry, page } from '../templates/parts.ts';
import { bag } from '../text.ts';

/**
 * Gives both events QR code badges and each a page around the `partnerscan` content. The main
 * event also gets a personal menu entry, restricted through `forExhibitors`, and the app store
 * links.
 */
const title = bag('Scan a badge', 'Scanner un badge');

/**
 * `more` goes to the content, not the bloc. Left out, the content has no actions, which is the
 * main event's case.
 */
const scanPage = (more?: Config): DemoContent['pages'] => ({
  partnerscan: page(title, [
    bloc('partnerscan', [content('partnerscan', 'partnerscan', { leaderboard: true }, more)], {
      fullsize: true,
    }),
  ]),
});

export const feature: DemoFeature = {
  both: () => ({ configuration: { userPresence: { useBadges: true, badgeType: 'qrcode' } } }),
  main: () => ({
    pages: scanPage(),
    menuEntries: {
      personal: [[50, menuEntry(title, 'scan-line', { target: 'partnerscan' }, forExhibitors)]],
    },
    configuration: {
      companion: {
        appStores: {
          appleStore: 'https://apps.example.com/ios',
          playStore: 'https://apps.example.com/android',
        },
      },
    },
  }),
  // Any action of the content starts a scan.
  second: () => ({ pages: scanPage({ actions: [{ label: bag('Add a contact', 'Ajouter un contact') }] }) }),
};
