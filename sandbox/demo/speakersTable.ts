/*
 * Supplies the people of the demo: a table of speakers written by hand, and lists of names, jobs
 * and employers from which more can be put together. A row goes through two small helpers, one for
 * the portrait and one for the whole record, so that a person fits on one line. Everything is
 * built once, when the module loads, and importers share the same arrays and objects, so a change
 * made to them by one would be seen by the others. The country code of a row ties the table to the
 * country names at the end.
 */
import type { Face, HairCut } from './pictures/portraits.ts';
import { type Bag, bag } from './text.ts';

/**
 * Of the texts in a row, work alone is a Bag with an English and a French version. The others are
 * single strings, so they read the same whatever the language of the reader.
 */
export interface SpeakerRow {
  firstname: string;
  lastname: string;
  /**
   * One string without a translation: some rows have an English title and others a French one. The
   * titles in jobs are kept as two lists, of 11 French and 10 English entries, which do not
   * translate each other by position, so an index into one means nothing in the other.
   */
  jobTitle: string;
  /**
   * Not a key to a single source: four of the names in employers also occur in the table, so
   * people grouped by company can come from both.
   */
  company: string;
  /**
   * A key of countries in two small letters, such as “nl”. The type is a plain string, so the
   * compiler does not notice a code that has no name there. A row from a new country needs an
   * entry in that list as well.
   */
  country: string;
  /** What the person does; the biography puts it after the first name. */
  work: Bag;
  /**
   * Comes from the helper of the same name. Its glasses and beard are undefined when the row
   * mentions none.
   */
  face: Face;
}

/**
 * One flat set of words feeds three properties of a Face, so a word can belong to just one of
 * them. Adding a word here is half of the change: the helper below must also list it in the
 * matching call, or a row may use it without any effect.
 */
type Extra = 'round' | 'square' | 'full' | 'stubble' | 'moustache' | 'earrings';

/**
 * Sorts loose words into the properties they belong to, so a row can give them in any order or
 * leave them out. The extras “earrings” and “round”, for example, give round glasses, an undefined
 * beard and earrings set to true. The skin is a bare number, and the rows use 0 to 5.
 */
function face(cut: HairCut, skin: number, hair: Face['hair'], ...extras: Extra[]): Face {
  // Returns the first word of among that occurs in extras, or undefined. The order of among
  // decides, so “round” would win over “square” if a row had both, whichever it named first. The
  // type parameter narrows the result to the words of that call, so that a kind of beard cannot
  // end up as glasses.
  const one = <T extends Extra>(...among: T[]) => among.find((extra) => extras.includes(extra));
  return {
    cut,
    skin,
    hair,
    glasses: one('round', 'square'),
    beard: one('full', 'stubble', 'moustache'),
    earrings: extras.includes('earrings'),
  };
}

/**
 * The strings come in two tuples, so the compiler checks how many there are but not their order: a
 * job title and a company that change places still compile. The text in work has to read on from
 * the first name, as in “Inès finds buried rivers on old maps”, and so begins with a small letter
 * and has no full stop, in both languages.
 */
function speaker(
  [firstname, lastname]: [string, string],
  [jobTitle, company, country]: [string, string, string],
  work: Bag,
  look: Face,
): SpeakerRow {
  return { firstname, lastname, jobTitle, company, country, work, face: look };
}

// biome-ignore format: one person a line
export const speakersTable: SpeakerRow[] = [
  speaker(['Inès', 'Corvaisier'], ['Hydrologue urbaine', 'Atelier Bras Mort', 'fr'], bag('finds buried rivers on old maps, then convinces towns to open them again', 'retrouve les rivières enterrées sur les vieux plans, puis convainc les villes de les rouvrir'), face('waves', 1, 'chestnut', 'earrings')),
  speaker(['Bastiaan', 'Verhoeck'], ['Tidal engineer', 'Getijdewerk', 'nl'], bag('designs quays that are allowed to flood twice a day', 'dessine des quais qui ont le droit d’être inondés deux fois par jour'), face('parted', 0, 'blond', 'stubble')),
  speaker(['Aminata', 'Keïrou'], ['Directrice de l’eau', 'Ville de Port-Lamentin', 'sn'], bag('runs the water service of a port town that grows by a street a week', 'dirige le service de l’eau d’une ville portuaire qui gagne une rue par semaine'), face('afro', 5, 'black', 'earrings')),
  speaker(['Malo', 'Trévarec'], ['Batelier et élu', 'Commune de Saint-Aubrac', 'fr'], bag('steers a barge in the morning and a town council in the evening', 'tient la barre d’une péniche le matin et celle d’un conseil municipal le soir'), face('crop', 1, 'grey', 'full')),
  speaker(['Sunniva', 'Aldestrand'], ['Landscape architect', 'Studio Fjære', 'no'], bag('turns car parks into rain gardens that children can wade through', 'transforme des parkings en jardins de pluie où les enfants pataugent'), face('bun', 0, 'blond')),
  speaker(['Rohan', 'Deshkar'], ['Flood researcher', 'Monsoon Lab', 'in'], bag('studies how neighbourhoods talk to each other the night the water comes', 'étudie comment les quartiers se parlent la nuit où l’eau monte'), face('quiff', 3, 'black', 'square')),
  speaker(['Clémence', 'Aubrac-Willot'], ['Médecin de santé publique', 'Observatoire des Étés', 'fr'], bag('counts what heat does to people, and what an open door does to heat', 'mesure ce que la chaleur fait aux gens, et ce qu’une porte ouverte fait à la chaleur'), face('bob', 1, 'black', 'round')),
  speaker(['Joaquín', 'Olivares Teja'], ['Architect', 'Patio Común', 'es'], bag('draws schoolyards by following the shadow of one tree for a year', 'dessine des cours d’école en suivant l’ombre d’un arbre pendant un an'), face('curls', 2, 'black', 'full')),
  speaker(['Yasmine', 'Belhadri'], ['Ingénieure thermicienne', 'Ombrelle & Cie', 'ma'], bag('cools libraries with night air, clay and a lot of patience', 'rafraîchit des médiathèques avec l’air de la nuit, de l’argile et beaucoup de patience'), face('scarf', 2, 'brown')),
  speaker(['Tomaso', 'Ferrigatti'], ['Geographer', 'Università del Delta', 'it'], bag('maps the hottest benches of the city and asks who sits on them', 'cartographie les bancs les plus chauds de la ville et demande qui s’y assoit'), face('receding', 1, 'grey', 'round')),
  speaker(['Morgane', 'Quintreau'], ['Directrice d’école', 'Groupe scolaire des Tanneurs', 'fr'], bag('removed 900 square metres of asphalt with her pupils', 'a retiré 900 mètres carrés d’asphalte avec ses élèves'), face('fringe', 0, 'copper')),
  speaker(['Kwabena', 'Osarfo'], ['Urban planner', 'Coast Works', 'gh'], bag('plans markets where the roof does the work of the fridge', 'conçoit des marchés où le toit fait le travail du frigo'), face('bald', 5, 'black', 'full')),
  speaker(['Apolline', 'Desgranvaux'], ['Pépiniériste', 'Les Racines Longues', 'fr'], bag('grows trees that will be beautiful when she is ninety', 'élève des arbres qui seront beaux quand elle aura quatre-vingt-dix ans'), face('pony', 1, 'brown')),
  speaker(['Piet', 'Lindemaar'], ['Soil scientist', 'Aardlab', 'nl'], bag('listens to the soil under roundabouts with a microphone', 'écoute le sol des ronds-points avec un micro'), face('crop', 0, 'copper', 'full', 'round')),
  speaker(['Thaïs', 'Moncorbier'], ['Écologue', 'Lisières', 'fr'], bag('defends brambles, wastelands and other unfashionable places', 'défend les ronces, les friches et autres lieux peu à la mode'), face('locs', 3, 'black')),
  speaker(['Graça', 'Montalverde'], ['Urban farmer', 'Horta do Cais', 'pt'], bag('feeds four canteens from the roof of a former fish market', 'nourrit quatre cantines depuis le toit d’une ancienne criée'), face('long', 2, 'brown', 'earrings')),
  speaker(['Loïc', 'Kerbastiou'], ['Jardinier en chef', 'Ville de Nantes-sur-Rive', 'fr'], bag('looks after 110,000 trees and knows most of them', 'veille sur 110 000 arbres et en connaît la plupart'), face('receding', 1, 'brown', 'moustache')),
  speaker(['Ikram', 'Ziyadine'], ['Ingénieure agronome', 'Terre Meuble', 'fr'], bag('makes topsoil out of what building sites throw away', 'fabrique de la terre végétale avec ce que jettent les chantiers'), face('curls', 2, 'black', 'earrings')),
  speaker(['Hugo', 'Vantorre'], ['Charpentier', 'Seconde Poutre', 'be'], bag('has not bought a new beam since 2016', 'n’a pas acheté une poutre neuve depuis 2016'), face('quiff', 0, 'chestnut', 'stubble')),
  speaker(['Signe', 'Halvorup'], ['Architect', 'Tegn & Tegl', 'dk'], bag('designs with a catalogue of demolished buildings on her desk', 'conçoit avec, sur son bureau, le catalogue des immeubles démolis'), face('pixie', 0, 'white', 'square')),
  speaker(['Émile', 'Chastaignac'], ['Maçon en terre crue', 'Pisé Majeur', 'fr'], bag('builds four-storey houses with the earth of their own basement', 'bâtit des immeubles de quatre étages avec la terre de leur propre cave'), face('curls', 1, 'chestnut', 'full')),
  speaker(['Zofia', 'Wrzesnik'], ['Structural engineer', 'Druga Ręka', 'pl'], bag('tests old steel until everyone in the room feels safe', 'teste l’acier ancien jusqu’à ce que tout le monde se sente en sécurité'), face('bob', 0, 'brown', 'square')),
  speaker(['Célestin', 'Mbarga-Noël'], ['Promoteur solidaire', 'Mètre Commun', 'fr'], bag('turns empty offices into homes, one floor at a time', 'transforme des bureaux vides en logements, un étage après l’autre'), face('crop', 4, 'black', 'round')),
  speaker(['Aurore', 'Lestringuez'], ['Conservatrice du patrimoine', 'Musée des Quais', 'fr'], bag('argues that the greenest museum is the one that stays put', 'soutient que le musée le plus vert est celui qui ne déménage pas'), face('bun', 1, 'grey', 'earrings', 'round')),
  speaker(['Jonas', 'Eikemark'], ['Traffic planner', 'Rolig Gate', 'dk'], bag('removes traffic lights and measures how politely people cross', 'retire des feux rouges et mesure la politesse des traversées'), face('parted', 0, 'copper')),
  speaker(['Nour', 'Tazeghrine'], ['Urbaniste de la marche', 'Pas Perdus', 'fr'], bag('walks every street she plans, at the pace of a four-year-old', 'marche dans chaque rue qu’elle dessine, au pas d’un enfant de quatre ans'), face('waves', 2, 'black')),
  speaker(['Gwenaël', 'Posquidec'], ['Logisticien fluvial', 'La Remonte', 'fr'], bag('delivers bread, bricks and books by boat', 'livre du pain, des briques et des livres par bateau'), face('locs', 1, 'chestnut', 'stubble')),
  speaker(['Mei-Lin', 'Tsoyang'], ['Mobility researcher', 'Night Bus Institute', 'sg'], bag('rides night buses to understand what cities forget after midnight', 'prend les bus de nuit pour comprendre ce que les villes oublient après minuit'), face('fringe', 1, 'black', 'round')),
  speaker(['Ottavia', 'Brandolesi'], ['Cycling commissioner', 'Comune di Rocca Lunga', 'it'], bag('built forty kilometres of cycle lanes with paint, pots and a deadline', 'a créé quarante kilomètres de pistes cyclables avec de la peinture, des pots et une échéance'), face('pony', 2, 'chestnut')),
  speaker(['Desmond', 'Ockleford'], ['Street designer', 'Kerb & Co.', 'gb'], bag('has strong and well-documented opinions about kerbs', 'a sur les bordures de trottoir des avis tranchés et documentés'), face('bald', 0, 'grey', 'square')),
  speaker(['Soline', 'Varennes-Petit'], ['Sociologue', 'Laboratoire Voisinages', 'fr'], bag('studies what neighbours owe each other', 'étudie ce que se doivent des voisins'), face('long', 1, 'blond', 'square')),
  speaker(['Idrissa', 'Fofanelle'], ['Metteur en scène', 'Théâtre du Palier', 'fr'], bag('stages public meetings as plays, with better attendance', 'met en scène les réunions publiques, et fait salle comble'), face('locs', 5, 'black', 'full')),
  speaker(['Valentina', 'Orrego Pinto'], ['Housing organiser', 'Casa Entera', 'cl'], bag('helps tenants buy the building before someone else does', 'aide les locataires à acheter l’immeuble avant les autres'), face('curls', 2, 'brown', 'earrings')),
  speaker(['Armand', 'Teysseron'], ['Notaire', 'Étude Teysseron', 'fr'], bag('writes contracts that let a garden belong to nobody in particular', 'rédige des actes qui permettent à un jardin de n’appartenir à personne en particulier'), face('parted', 1, 'white', 'moustache')),
  speaker(['Leïla', 'Hamroune'], ['Maire adjointe', 'Ville de Belle-Anse', 'fr'], bag('gave the residents the budget and kept the questions', 'a confié le budget aux habitants et gardé les questions'), face('bob', 2, 'chestnut', 'earrings')),
  speaker(['Ravindra', 'Sathyanel'], ['Game designer', 'Plan B Studio', 'gb'], bag('lets ten-year-olds redesign town squares, and then builds them', 'fait redessiner les places par des enfants de dix ans, puis les construit'), face('quiff', 4, 'black', 'full')),
  speaker(['Philippine', 'Garouste'], ['Cheffe cuisinière', 'La Grande Tablée', 'fr'], bag('cooks for three hundred people with what the market did not sell', 'cuisine pour trois cents personnes ce que le marché n’a pas vendu'), face('pixie', 0, 'copper', 'earrings')),
  speaker(['Anton', 'Wesselbrink'], ['Housing economist', 'Bodenfrei', 'de'], bag('explains land prices with bread, string and a pair of scissors', 'explique le prix du sol avec du pain, de la ficelle et une paire de ciseaux'), face('receding', 0, 'copper', 'full', 'round')),
  speaker(['Marguerite', 'Ndongo-Barras'], ['Journaliste', 'Radio Rivage', 'fr'], bag('hosts the morning show that city halls listen to', 'anime la matinale que les mairies écoutent'), face('afro', 4, 'brown', 'earrings')),
  speaker(['Eero', 'Kivilampi'], ['Energy cooperator', 'Naapuri Lämpö', 'fi'], bag('heats a village with a bakery and cools it with a lake', 'chauffe un village avec une boulangerie et le rafraîchit avec un lac'), face('crop', 0, 'blond', 'stubble')),
];

/** For events with more speakers than the table has. */
// biome-ignore format: a list of names a line
export const firstnames = {
  feminine: ['Adèle', 'Agathe', 'Anouk', 'Astrid', 'Bérénice', 'Camille', 'Carmen', 'Chiara', 'Dalia', 'Elif', 'Esther', 'Fatou', 'Flora', 'Freja', 'Hanna', 'Hélène', 'Imane', 'Irina', 'Jeanne', 'Joana', 'Khadija', 'Lina', 'Louise', 'Lucia', 'Mariam', 'Margaux', 'Nadia', 'Noémie', 'Olga', 'Paola', 'Priya', 'Rosa', 'Salomé', 'Sara', 'Tess', 'Ulla', 'Violette', 'Wanda', 'Yuna', 'Zoé'],
  masculine: ['Abel', 'Adrien', 'Ali', 'Anders', 'Basile', 'Bruno', 'Cédric', 'Cheikh', 'Dario', 'David', 'Elias', 'Émile', 'Felix', 'Gabriel', 'Goran', 'Hakim', 'Henrik', 'Ivan', 'Jules', 'Karim', 'Kenji', 'Lars', 'Léon', 'Luca', 'Marius', 'Mehdi', 'Milo', 'Nils', 'Noah', 'Oscar', 'Pablo', 'Quentin', 'Rafael', 'Samuel', 'Simon', 'Theo', 'Umar', 'Victor', 'Yann', 'Zeno'],
};
/**
 * Cut at single spaces, so a doubled space would add an empty start and produce surnames that are
 * an ending alone, in small letters. None of these starts is the beginning of another, which is
 * why two different pairs cannot give the same surname. A new one should keep to that.
 */
const nameStarts =
  'Al Bar Bel Cor Dal Der Es Far Gran Hal Kar Lan Mal Mor Nor Or Pel Quer Ros Sal Ter Val Ver Zel'.split(' ');
/**
 * The endings are in small letters because they are joined to a start with nothing in between.
 * There are 22 of them, which is also the length of a run of surnames that share a start.
 */
const nameEnds =
  'bane bray court dane delle dieu fort gand gère lac lier lund mont nault nès quist rey rive sson tier ville voort'.split(
    ' ',
  );
/**
 * Each start with each ending, 24 × 22 = 528 surnames. They are made as the module loads, so both
 * lists have to be declared above this line. The result is grouped by start: index 47 is 2 × 22 +
 * 3, which is “Bel” with “dane”, or “Beldane”. Surnames at neighbouring places therefore look
 * alike, and a start or ending added in the middle moves those that come after it.
 */
export const lastnames = nameStarts.flatMap((start) => nameEnds.map((end) => start + end));

// biome-ignore format: a language a line
export const jobs: Record<'fr' | 'en', string[]> = {
  fr: ['Urbaniste', 'Architecte', 'Paysagiste', 'Responsable voirie', 'Responsable de projet', 'Membre du conseil municipal', 'Responsable climat', 'Responsable des espaces verts', 'Programmiste', 'Géographe', 'Juriste'],
  en: ['Urban planner', 'Architect', 'Landscape architect', 'Project lead', 'City councillor', 'Researcher', 'Climate officer', 'Head of parks', 'Mobility planner', 'Housing officer'],
};
/**
 * The names are in several languages and carry no country code, so an employer picked from here
 * does not settle the country of the person or the language of the job title.
 */
export const employers = [
  'Ville de Belle-Anse',
  'Métropole du Delta',
  'Atelier Contrepente',
  'Studio Lisière',
  'Gemeente Oosterwal',
  'Bureau Horizon Bas',
  'Commune de Saint-Aubrac',
  'Agence du Grand Port',
  'Collectif Dehors',
  'Coast Works',
  'Ville de Port-Lamentin',
  'Northbank Council',
];

/**
 * Each code that occurs in the table has its name here, and an entry can go only when no row uses
 * it any longer. Since the keys are typed as strings, looking up some other code compiles and
 * yields undefined, not an empty label.
 */
export const countries: Record<string, Bag> = {
  fr: bag('France', 'France'),
  be: bag('Belgium', 'Belgique'),
  nl: bag('Netherlands', 'Pays-Bas'),
  dk: bag('Denmark', 'Danemark'),
  no: bag('Norway', 'Norvège'),
  fi: bag('Finland', 'Finlande'),
  de: bag('Germany', 'Allemagne'),
  pl: bag('Poland', 'Pologne'),
  it: bag('Italy', 'Italie'),
  es: bag('Spain', 'Espagne'),
  pt: bag('Portugal', 'Portugal'),
  gb: bag('United Kingdom', 'Royaume-Uni'),
  ma: bag('Morocco', 'Maroc'),
  sn: bag('Senegal', 'Sénégal'),
  gh: bag('Ghana', 'Ghana'),
  in: bag('India', 'Inde'),
  sg: bag('Singapore', 'Singapour'),
  cl: bag('Chile', 'Chili'),
};
