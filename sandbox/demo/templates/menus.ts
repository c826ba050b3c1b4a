/*
 * Builds the menus, headers and footers of an event and of the website as plain configs of blocs.
 * An event's entries arrive already grouped by menu name: eventMenus sends them through mainMenu,
 * which adds a titled section for each further group, and wraps the others with menu or
 * pagefooter. The website's menus are put together the same way from two fixed entries. Constants
 * such as those entries are shared between the results, so no caller should change what it gets
 * back.
 */
import type { MenuName, MenuSection } from '../feature.ts';
import type { Picture } from '../media.ts';
import { type Bag, bag, same } from '../text.ts';
import { type Bloc, bloc, type Config, type Content, content, menuEntry } from './parts.ts';

/**
 * The two optional configs land in different places: more sits beside blocs on the menu itself,
 * properties beside items in the content. A header that only sets its alignment therefore passes
 * an empty object first.
 */
export const menu = (id: string, items: Config[], more: Config = {}, properties: Config = {}): Config => ({
  blocs: [bloc(id, [content(`${id}-links`, 'menuitems', { items, ...properties })])],
  ...more,
});

// Menu items have no content frame, so their styles are scoped to the bloc.
const footerStyle = `##blocid .dynamicbloc-wrapper-contentblocs { gap: 24px 48px; }
##blocid .links-list { display: block; columns: 2; column-gap: 24px; }
##blocid .links-list a { display: flex; padding: 8px 0; color: inherit; font-size: 1rem; text-align: left; text-decoration: none; break-inside: avoid; }
##blocid .links-list a:hover { text-decoration: underline; }
##blocid .links-list .icon { display: none; }
@media (max-width: 899px) {
  ##blocid { padding-block: 16px; }
  ##blocid .dynamicbloc-wrapper-contentblocs { grid-template-columns: auto auto; align-items: center; justify-content: space-between; }
  ##blocid .dynamicbloc-wrapper-contentblocs > :has(.links-list), ##blocid .links-list { display: none; }
  ##blocid img { display: block; height: 32px; }
}
@media (min-width: 900px) {
  ##blocid .dynamicbloc-wrapper-contentblocs { grid-template-columns: 1fr 2fr; }
  ##blocid .dynamicbloc-wrapper-contentblocs > :has(.links-list), ##blocid .links-list { grid-area: 1 / 2 / 3; }
  ##blocid .links-list { columns: 3; }
}`;

/** The footer of every page: the logo and the "powered by" line, on wide screens with links between them. */
const pagefooter = (links: Config[], logo: Picture): Config => ({
  blocs: [
    bloc(
      'foot',
      [
        content(
          'foot-sign',
          'htmlcontent',
          { html: same(`<img src="${logo.url}" alt="Rive Neuve" height="44">`) },
          { layout: { align: 'left' } },
        ),
        content('foot-links', 'menuitems', { items: links }),
        content('foot-maker', 'poweredby', {}),
      ],
      { themePreset: 'darkbloc', customCSS: footerStyle },
    ),
  ],
});

const poweredByLabels = { labels: { velmar: same('velmar') } };

type Entries = Partial<Record<MenuName, Config[]>>;

/**
 * The order here is the order in the menu. Whatever a section has besides name and title is copied
 * onto its bloc.
 */
const sections: { name: MenuSection; title: Bag; requireConnexion?: true }[] = [
  { name: 'personal', title: bag('For you', 'Pour vous'), requireConnexion: true },
  { name: 'practical', title: bag('Your visit', 'Votre visite') },
  { name: 'takingPart', title: bag('Take part', 'Participer') },
];

const sectionStyle = `##blocid { margin-top: 8px; border-top: 1px solid var(--color-line); }
##blocid .dynamicbloc-wrapper-contentblocs { gap: 0; }
##blocid :is(h2, .menu-thematiques-title.card) { padding: 20px 24px 6px; color: var(--color-text-light); font-size: .8125rem; font-weight: 700; letter-spacing: .06em; text-align: left; text-transform: uppercase; opacity: 1; }`;

/** A part of the main menu, below a line. */
export const menuSection = (id: string, contents: Content[]): Bloc =>
  bloc(id, contents, { customCSS: sectionStyle });

/**
 * The main entries come first, in a bloc that exists even when there are none, and the titled
 * sections follow.
 */
function mainMenu(entries: Entries): Config {
  const titledSections = sections.flatMap(({ name, title, ...visibility }) => {
    const items = entries[name];
    // An empty array makes flatMap drop the section, heading included. This covers a name that is
    // missing from the entries; a list that is present but empty keeps its heading.
    if (!items) return [];
    const html = bag(`<h2>${title.en}</h2>`, `<h2>${title.fr}</h2>`);
    const section = menuSection(`menu-${name}`, [
      content(`menu-${name}-title`, 'htmlcontent', { html }),
      content(`menu-${name}-links`, 'menuitems', { items }),
    ]);
    // Set on the bloc, requireConnexion covers the heading and the links together.
    return { ...section, ...visibility };
  });
  const top = bloc('menu', [content('menu-links', 'menuitems', { items: entries.mainmenu ?? [] })]);
  return { blocs: [top, ...titledSections], ...poweredByLabels };
}

/**
 * A menu without entries gets an empty list, so all four keys are present for every event.
 */
export const eventMenus = (entries: Entries, logo: Picture): Record<string, Config> => ({
  mainmenu: mainMenu(entries),
  mainheader: menu('header', entries.mainheader ?? [], {}, { align: 'left' }),
  mainfooter: menu('footer', entries.mainfooter ?? []),
  pagefooter: pagefooter(entries.pagefooter ?? [], logo),
});

const websiteHome = menuEntry(bag('Our gatherings', 'Nos rendez-vous'), 'house', {
  target: 'rootwebsitehome',
});
const about = menuEntry(bag('About us', 'Qui sommes-nous'), 'users', { content: 'about' });

/**
 * Has no mainfooter, unlike an event, and its main menu is a single bloc without titled sections.
 */
export const websiteMenus = (logo: Picture): Record<string, Config> => ({
  mainmenu: menu('menu', [websiteHome, about], poweredByLabels),
  mainheader: menu('header', [websiteHome, about], {}, { align: 'left' }),
  pagefooter: pagefooter([websiteHome, about], logo),
});
