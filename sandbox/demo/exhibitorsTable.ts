/*
 * Holds the written exhibitors of the demo, the labels for their levels and activities, and the
 * word lists for generating more. Rows are used from the top, so a small event gets the first
 * ones: the three major partners, then the six partners, then the ordinary exhibitors. A count of
 * five gives three major partners and two partners. Mark, theme and activity are plain string keys
 * into lists kept elsewhere or below, and the compiler does not check them, so a new row must use
 * keys that exist.
 */
import type { Bag } from './text.ts';

/**
 * A new level also needs a label in `levels`, or the code does not compile. Generated rows are
 * given 'exhibitor', so the two higher levels occur only in the table.
 */
export type Level = 'major' | 'partner' | 'exhibitor';

export interface ExhibitorRow {
  /**
   * Seeds the ids of the exhibitor, its badge quota and its accounts, and the slug in its logo
   * file, website and mail. Renaming a company changes all of these. "Seconde Poutre" and "Acier
   * d’Avant" are also looked up by exact name when accounts are made, so renaming one of them
   * there means editing that call too.
   */
  name: string;
  level: Level;
  /**
   * Picks the drawing for the logo. Marks may repeat: 'beams' serves both "Seconde Poutre" and
   * "Acier d’Avant", and `logo` also receives the name and the position.
   */
  mark: string;
  /**
   * Key of an event theme, turned into an id from "eventtheme:" and the key, as in
   * "eventtheme:water". A misspelt key still compiles, but the exhibitor then points to a theme
   * that is not in the theme table.
   */
  theme: string;
  /**
   * Key of `activities`. A row has one, which the exhibitor record wraps in an array: 'finance'
   * becomes ['finance'].
   */
  activity: string;
  tagline: Bag;
  description: Bag;
}

/**
 * Keeps the table compact by taking the texts one language at a time and regrouping them by field:
 * `en[0]` and `fr[0]` make the tagline, `en[1]` and `fr[1]` the description. Mark, theme and
 * activity are three strings in a row, so swapping them raises no type error; their order has to
 * be watched by hand. For "La Remonte", 'boat', 'streets', 'services' are mark, theme and activity
 * in that order. The pair types do catch a forgotten text.
 */
const row = (
  name: string,
  level: Level,
  mark: string,
  theme: string,
  activity: string,
  en: [string, string],
  fr: [string, string],
): ExhibitorRow => ({
  name,
  level,
  mark,
  theme,
  activity,
  tagline: { en: en[0], fr: fr[0] },
  description: { en: en[1], fr: fr[1] },
});

/**
 * The keys are what rows and exhibitor records store; the texts are only for display, so they can
 * be reworded freely while renaming a key means changing the rows that use it. Generated
 * exhibitors draw from these keys, so a new line here can turn up among them without a row of its
 * own. With `string` as key type, looking up an unknown activity compiles and gives undefined.
 */
export const activities: Record<string, Bag> = {
  design: { en: 'Design and studies', fr: 'Conception et études' },
  works: { en: 'Works and craft', fr: 'Travaux et artisanat' },
  materials: { en: 'Materials', fr: 'Matériaux' },
  equipment: { en: 'Street equipment', fr: 'Mobilier et équipement' },
  services: { en: 'Services to cities', fr: 'Services aux villes' },
  finance: { en: 'Finance and insurance', fr: 'Finance et assurance' },
  culture: { en: 'Culture and media', fr: 'Culture et médias' },
};

/**
 * Keyed by `Level` rather than `string`, unlike `activities`, so the compiler reports a missing or
 * misspelt level.
 */
export const levels: Record<Level, Bag> = {
  major: { en: 'Major partner', fr: 'Grand partenaire' },
  partner: { en: 'Partner', fr: 'Partenaire' },
  exhibitor: { en: 'Exhibitor', fr: 'Exposant' },
};

// biome-ignore format: one column per language reads better than one argument per line
export const exhibitorsTable: ExhibitorRow[] = [
  row('Caisse du Grand Port', 'major', 'arches', 'together', 'finance',
    ['Patient money for shared places', 'A regional bank that lends to cooperatives, schoolyards and quays, over forty years rather than seven. Come and talk about the project that was refused elsewhere.'],
    ['De l’argent patient pour des lieux partagés', 'Une banque régionale qui prête aux coopératives, aux cours d’école et aux quais, sur quarante ans plutôt que sept. Venez parler du projet qu’on vous a refusé ailleurs.']),
  row('Rivoire Énergies', 'major', 'sun', 'shade', 'services',
    ['Heat in winter, shade in summer', 'District heating from bakeries, data rooms and the river. On the stand: a scale model that blows hot, then cold.'],
    ['Du chaud l’hiver, de l’ombre l’été', 'Des réseaux de chaleur alimentés par les boulangeries, les salles informatiques et le fleuve. Sur le stand : une maquette qui souffle le chaud, puis le froid.']),
  row('La Remonte', 'major', 'boat', 'streets', 'services',
    ['The river delivers', 'Twelve barges, forty cargo bikes and one timetable. We bring bricks, bread and books into town without a lorry.'],
    ['Le fleuve livre', 'Douze péniches, quarante vélos cargos et un seul horaire. Nous livrons briques, pain et livres en ville sans camion.']),
  row('Seconde Poutre', 'partner', 'beams', 'reuse', 'materials',
    ['Timber with a past', 'Graded beams, floors and stairs from dismantled buildings, with a ten-year guarantee and a birth certificate.'],
    ['Du bois qui a vécu', 'Poutres, planchers et escaliers classés, issus de bâtiments démontés, garantis dix ans et livrés avec leur acte de naissance.']),
  row('Ombrelle & Cie', 'partner', 'parasol', 'shade', 'design',
    ['Shade, calculated', 'Engineers of the open window: night cooling, awnings and thick walls for schools and libraries.'],
    ['L’ombre, calculée', 'Les ingénieurs de la fenêtre ouverte : ventilation nocturne, stores et murs épais pour écoles et médiathèques.']),
  row('Atelier Bras Mort', 'partner', 'wave', 'water', 'design',
    ['Rivers, reopened', 'Surveys, drawings and public meetings for streams that were put in a pipe.'],
    ['Des rivières rouvertes', 'Relevés, plans et réunions publiques pour les ruisseaux mis en tuyau.']),
  row('Terre Meuble', 'partner', 'tree', 'soil', 'materials',
    ['Soil made from sites', 'Living topsoil produced within ten kilometres, from earth that was going to the tip.'],
    ['La terre des chantiers', 'Une terre végétale vivante, produite à moins de dix kilomètres avec ce qui partait en décharge.']),
  row('Mutuelle des Rives', 'partner', 'rings', 'together', 'finance',
    ['Insuring what is not new', 'Cover for reused structures, earth walls and river festivals, written in plain words.'],
    ['Assurer ce qui n’est pas neuf', 'Des contrats pour structures réemployées, murs en terre et fêtes fluviales, écrits en mots simples.']),
  row('Radio Rivage', 'partner', 'lamp', 'together', 'culture',
    ['98.4, on air from the hall', 'Local radio since 1981. We record the evening programme live and lend microphones to anyone with a question.'],
    ['98.4, en direct de la halle', 'Radio locale depuis 1981. Nous enregistrons l’émission du soir en public et prêtons un micro à qui a une question.']),
  row('Pisé Majeur', 'exhibitor', 'bricks', 'reuse', 'works',
    ['Four storeys of earth', 'Masons in raw earth. Touch the samples, then go and see the wall.'],
    ['Quatre étages de terre', 'Maçons en terre crue. Touchez les échantillons, puis allez voir le mur.']),
  row('Banc Public & Filles', 'exhibitor', 'table', 'streets', 'equipment',
    ['Benches people sit on', 'A family workshop making benches at the right height, with an armrest where it helps.'],
    ['Des bancs où l’on s’assoit', 'Un atelier familial qui fabrique des bancs à la bonne hauteur, avec un accoudoir là où il aide.']),
  row('Fontaine Claire', 'exhibitor', 'drop', 'water', 'equipment',
    ['A tap on every square', 'Drinking fountains that survive frost, footballs and August.'],
    ['Un robinet sur chaque place', 'Des fontaines à boire qui résistent au gel, aux ballons et au mois d’août.']),
  row('Pavé Poreux', 'exhibitor', 'bricks', 'water', 'materials',
    ['Let it in', 'Paving that drinks a storm in nine minutes. Bring a bottle, we have the paving.'],
    ['Laissez entrer', 'Des pavés qui boivent un orage en neuf minutes. Apportez une bouteille, nous avons les pavés.']),
  row('Vélo Halage', 'exhibitor', 'wheel', 'streets', 'equipment',
    ['Bikes that tow', 'Cargo bikes for carpenters, florists and families of five.'],
    ['Des vélos qui tractent', 'Des vélos cargos pour menuisiers, fleuristes et familles de cinq.']),
  row('Lanterne Basse', 'exhibitor', 'lamp', 'streets', 'equipment',
    ['Light the ground, not the bats', 'Warm, low street lighting that goes to bed when the last bus has passed.'],
    ['Éclairer le sol, pas les chauves-souris', 'Un éclairage chaud et bas, qui se couche après le dernier bus.']),
  row('Les Racines Longues', 'exhibitor', 'leaf', 'soil', 'materials',
    ['Trees for 2085', 'A nursery of patient species, grown without plastic pots.'],
    ['Des arbres pour 2085', 'Une pépinière d’essences patientes, élevées sans pot en plastique.']),
  row('Nid Haut', 'exhibitor', 'bird', 'soil', 'equipment',
    ['Swifts welcome', 'Nest bricks and bat lofts that fit standard walls.'],
    ['Martinets bienvenus', 'Des briques-nichoirs et des gîtes à chauves-souris pour murs courants.']),
  row('Mètre Commun', 'exhibitor', 'house', 'reuse', 'works',
    ['Offices become homes', 'A cooperative developer for buildings that nobody rents any more.'],
    ['Le bureau devient logement', 'Un promoteur coopératif pour les immeubles que plus personne ne loue.']),
  row('Studio Fjære', 'exhibitor', 'wave', 'water', 'design',
    ['Landscape at low tide', 'Rain gardens, tidal steps and playgrounds that do not fear puddles.'],
    ['Le paysage à marée basse', 'Jardins de pluie, gradins de marée et aires de jeux qui aiment les flaques.']),
  row('Horta do Cais', 'exhibitor', 'leaf', 'soil', 'services',
    ['Lunch from the roof', 'Rooftop farms for canteens, with the farmer included.'],
    ['Le déjeuner vient du toit', 'Des fermes sur toit pour les cantines, agriculteur compris.']),
  row('Nuages Mesurés', 'exhibitor', 'rings', 'shade', 'services',
    ['Weather, street by street', 'Small stations and readable maps: know which bench is too hot before noon.'],
    ['La météo, rue par rue', 'De petites stations et des cartes lisibles : savoir avant midi quel banc sera trop chaud.']),
  row('Écluse Quatorze', 'exhibitor', 'steps', 'water', 'works',
    ['Locks, gates, patience', 'Repair of locks and small harbours, by people who live on boats.'],
    ['Des écluses et de la patience', 'Réparation d’écluses et de petits ports, par des gens qui vivent sur l’eau.']),
  row('Craie & Pochoir', 'exhibitor', 'steps', 'streets', 'services',
    ['Try it for a weekend', 'Temporary streets, drawn in chalk, kept if everyone likes them.'],
    ['Essayer le temps d’un week-end', 'Des rues provisoires dessinées à la craie, gardées si elles plaisent.']),
  row('Théâtre du Palier', 'exhibitor', 'arches', 'together', 'culture',
    ['Public meetings with an interval', 'A company that writes and plays the debates of your neighbourhood.'],
    ['Des réunions publiques avec entracte', 'Une compagnie qui écrit et joue les débats de votre quartier.']),
  row('Tuile & Lin', 'exhibitor', 'house', 'shade', 'materials',
    ['Roofs that breathe', 'Clay tiles and flax insulation, from fields you can visit.'],
    ['Des toits qui respirent', 'Tuiles de terre cuite et isolants de lin, venus de champs que l’on visite.']),
  row('Plan B Studio', 'exhibitor', 'rings', 'together', 'design',
    ['Play first, build after', 'Board games that help a town decide, from the bus map to the budget.'],
    ['Jouer d’abord, bâtir ensuite', 'Des jeux de plateau pour aider une ville à décider, du plan de bus au budget.']),
  row('Acier d’Avant', 'exhibitor', 'beams', 'reuse', 'materials',
    ['Steel, tested again', 'Columns and trusses taken down with care, tested and delivered.'],
    ['De l’acier, retesté', 'Poteaux et charpentes démontés avec soin, testés et livrés.']),
  row('Pas Perdus', 'exhibitor', 'steps', 'streets', 'design',
    ['Cities at walking pace', 'Studies on foot, with a notebook and a four-year-old adviser.'],
    ['La ville au pas', 'Des études à pied, avec un carnet et un conseiller de quatre ans.']),
  row('La Grande Tablée', 'exhibitor', 'table', 'together', 'services',
    ['Dinner for three hundred', 'Street banquets cooked with what the market did not sell.'],
    ['Dîner pour trois cents', 'Des banquets de rue cuisinés avec ce que le marché n’a pas vendu.']),
  row('Papier Marée', 'exhibitor', 'bird', 'together', 'culture',
    ['Maps worth folding', 'Publisher of paper maps that show springs, benches and shortcuts.'],
    ['Des cartes à plier', 'Éditeur de cartes en papier qui montrent les sources, les bancs et les raccourcis.']),
];

/** For events with more exhibitors than the table has. */
export const nameHeads =
  'Atelier Maison Studio Fabrique Comptoir Bureau Halle Chantier Verger Quai Forge Jardin'.split(' ');
/**
 * Split on slashes because tails such as "du Levant" contain a space, whereas the heads are single
 * words. `invented` runs through the heads before moving to the next tail: index 0 is "Atelier
 * Solane", 11 is "Jardin Solane", 12 is "Atelier Verdier-Bas" and 239 is "Jardin Granit". Adding a
 * tail at the end keeps these 240 names; adding a head or reordering either list shifts them, and
 * with them the ids and web addresses made from the names.
 */
export const nameTails =
  'Solane/Verdier-Bas/du Levant/Amont/Aval/des Tanneurs/Brume/Garance/du Passeur/Lierre/Ocre/des Saules/Cardinal/Basalte/du Halage/Sittelle/Roseau/des Dunes/Tilleul/Granit'.split(
    '/',
  );
