/** The frame of the workspace: its themes, its texts, its home page and a free page. */
import type { DemoFeature } from '../../feature.ts';
import { bloc, content, menuEntry, page, titled } from '../../templates/parts.ts';
import { workspacePage } from '../../templates/workspace.ts';
import { bag } from '../../text.ts';

/**
 * Contributes four workspace entries that do not depend on the event: a config record for styles,
 * another for label texts, the dashboard page and a content page with HTML text. Titles and texts
 * are held in constants because the same title serves the page and the content on it.
 */
const home = bag('Dashboard', 'Tableau de bord');
const welcome = bag('Your fair at a glance.', 'Votre salon en un coup d’œil.');
const rulesTitle = bag('Stand rules', 'Règlement');

/**
 * This HTML goes into the htmlcontent config as it stands, so new text must already be valid
 * markup. Keep the section titles as h3, since the customCSS rule below selects h3 inside
 * .rulespage. The French time has a non-breaking space, which keeps 14 and h on one line.
 */
const rules = bag(
  `<h3>Setting up</h3><p>The hall opens to exhibitors at 14:00 on the day before the fair. Vans unload at the quay gate, for thirty minutes each.</p>
<h3>During the fair</h3><p>Keep one person on your stand from opening to closing. Every team member wears their own badge.</p>
<h3>Leaving</h3><p>Stands come down after the closing session. Leave reusable materials at the sorting point: nothing goes into a skip.</p>`,
  `<h3>Montage</h3><p>La halle ouvre aux exposants la veille du salon, à 14&nbsp;h. Les camionnettes déchargent à la porte du quai, trente minutes chacune.</p>
<h3>Pendant le salon</h3><p>Une personne reste sur votre stand de l’ouverture à la fermeture. Chaque collaborateur porte son propre badge.</p>
<h3>Démontage</h3><p>Les stands se démontent après la séance de clôture. Déposez les matériaux réutilisables au point de tri : rien ne part à la benne.</p>`,
);

/**
 * The rules page is written out as an object and not made with workspacePage, so it carries its
 * own menuEntry, a pair of the number 100 and the entry. That entry's target ends in rules, the
 * page's tinyUrl, so change the two together.
 */
export const feature: DemoFeature = {
  both: () => ({
    workspace: [
      {
        contentType: 'config',
        tinyUrl: 'config',
        config: {
          menu: { themeid: 'darkbloc' },
          popins: { themeid: 'whitebloc' },
          customCSS: '.partnerworkspace .rulespage h3 { margin: 28px 0 8px; font-size: 1.125rem; }',
        },
      },
      {
        contentType: 'config',
        tinyUrl: 'trads',
        config: {
          labels: {
            en: { 'partnerwrk.dashboard.meetings': 'Meeting requests' },
            fr: { 'partnerwrk.dashboard.meetings': 'Demandes de rendez-vous' },
          },
        },
      },
      workspacePage('partnerhome', home, [
        content('dashboard', 'partnerdashboard', {}, titled(home, { description: welcome })),
      ]),
      {
        contentType: 'contentpage',
        tinyUrl: 'rules',
        config: page(rulesTitle, [
          bloc('rules', [content('rules-text', 'htmlcontent', { html: rules }, titled(rulesTitle))]),
        ]),
        menuEntry: [100, menuEntry(rulesTitle, 'scroll-text', { target: 'partnerwrk:content/rules' })],
      },
    ],
  }),
};
