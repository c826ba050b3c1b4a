/*
 * Holds the demo event's themes and the labels of the networking domains, as plain data without
 * functions. The two tables are joined by strings: a theme lists domain keys, and
 * networkingDomains gives the text for each key in both languages. The compiler does not check
 * that join, because the keys are typed as ordinary strings, so a misspelt key only shows when a
 * label is looked up and comes back undefined.
 */
import { type Bag, bag } from './text.ts';

/**
 * Only the fixed description of a theme. The themes that venue.ts reads from the event also carry
 * an id and their exhibitors, which have no place here.
 */
export interface Theme {
  /**
   * Not translated, and different for each theme in the list below.
   */
  key: string;
  title: Bag;
  description: Bag;
  /** Dark enough to carry white text. */
  colour: string;
  /**
   * The pale partner of colour, such as #d8eaf3 beside #1c6a8c for water. It is far too light for
   * white text, so the two cannot be swapped.
   */
  tint: string;
  /**
   * An icon's name rather than a path or a URL. Its type is string, so the compiler accepts a name
   * that no icon has.
   */
  icon: string;
  /**
   * Keys of networkingDomains. Those of water are rivers, rain and ports, whose English labels are
   * "River restoration", "Rainwater" and "Quays and ports".
   */
  domains: string[];
}

/**
 * No domain occurs under two themes, so a domain leads back to a single one: freight, for example,
 * belongs to streets alone. A new theme needs its own key, a colour that can carry white text, and
 * a label in networkingDomains for each domain it introduces.
 */
export const themes: Theme[] = [
  {
    key: 'water',
    title: bag('Water in the city', 'L’eau en ville'),
    description: bag(
      'Rivers that come back to daylight, streets that drink the rain, quays that people live on again.',
      'Des rivières qui revoient le jour, des rues qui boivent la pluie, des quais où l’on vit de nouveau.',
    ),
    colour: '#1c6a8c',
    tint: '#d8eaf3',
    icon: 'waves',
    domains: ['rivers', 'rain', 'ports'],
  },
  {
    key: 'shade',
    title: bag('Heat and shade', 'Chaleur et ombre'),
    description: bag(
      'Schools, squares and homes that stay cool at forty degrees without a motor on the wall.',
      'Des écoles, des places et des logements qui restent frais à quarante degrés, sans moteur en façade.',
    ),
    colour: '#b0442a',
    tint: '#fbe3d6',
    icon: 'sun',
    domains: ['schools', 'cooling', 'health'],
  },
  {
    key: 'soil',
    title: bag('Living soil', 'Sols vivants'),
    description: bag(
      'Taking up the asphalt, planting for fifty years, and making room for what grows by itself.',
      'Ôter l’asphalte, planter pour cinquante ans et laisser sa place à ce qui pousse tout seul.',
    ),
    colour: '#2f6f4f',
    tint: '#d9ece4',
    icon: 'sprout',
    domains: ['trees', 'farming', 'biodiversity'],
  },
  {
    key: 'reuse',
    title: bag('Build with what is there', 'Bâtir avec l’existant'),
    description: bag(
      'Reused beams, raw earth, offices that become homes: the next city is mostly standing already.',
      'Poutres réemployées, terre crue, bureaux devenus logements : la ville de demain est déjà presque debout.',
    ),
    colour: '#7a5a1e',
    tint: '#f8ebc8',
    icon: 'hammer',
    domains: ['materials', 'conversion', 'heritage'],
  },
  {
    key: 'streets',
    title: bag('Slow streets', 'Rues apaisées'),
    description: bag(
      'Walking, cycling, barges and night buses: moving well rather than moving fast.',
      'Marche, vélo, péniches et bus de nuit : bien se déplacer plutôt que vite.',
    ),
    colour: '#5b4a9c',
    tint: '#eadff0',
    icon: 'bike',
    domains: ['walking', 'cycling', 'freight'],
  },
  {
    key: 'together',
    title: bag('Living together', 'Habiter ensemble'),
    description: bag(
      'Who decides, who pays, who stays: neighbourhoods made by the people who live in them.',
      'Qui décide, qui paie, qui reste : des quartiers faits par celles et ceux qui les habitent.',
    ),
    colour: '#9a3450',
    tint: '#f6dcdd',
    icon: 'users',
    domains: ['participation', 'housing', 'culture'],
  },
];

/** What people look for or offer when they network, by theme. */
export const networkingDomains: Record<string, Bag> = {
  rivers: bag('River restoration', 'Restauration des rivières'),
  rain: bag('Rainwater', 'Eaux pluviales'),
  ports: bag('Quays and ports', 'Quais et ports'),
  schools: bag('Schoolyards', 'Cours d’école'),
  cooling: bag('Passive cooling', 'Rafraîchissement passif'),
  health: bag('Public health', 'Santé publique'),
  trees: bag('Urban trees', 'Arbres en ville'),
  farming: bag('Urban farming', 'Agriculture urbaine'),
  biodiversity: bag('Biodiversity', 'Biodiversité'),
  materials: bag('Bio-based materials', 'Matériaux biosourcés'),
  conversion: bag('Conversion of buildings', 'Transformation de bâtiments'),
  heritage: bag('Heritage', 'Patrimoine'),
  walking: bag('Walking', 'Marche'),
  cycling: bag('Cycling', 'Vélo'),
  freight: bag('River freight', 'Fret fluvial'),
  participation: bag('Participation', 'Participation'),
  housing: bag('Housing', 'Logement'),
  culture: bag('Culture', 'Culture'),
};
