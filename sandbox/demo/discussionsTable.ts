/** What the demo's people have written to each other. */
import { camille, ines, judith, noe } from './people.ts';

/** A line may carry the request for a meeting, or an invitation to it, or accept it; the meeting is named by its key. */
export type Line = [
  author: string,
  day: number,
  time: string,
  text: string | { request: string } | { invite: string } | { accept: string },
];

/**
 * One conversation between two or three people. Days count from the start of the event, so they
 * are negative here: on day -1 at 18:05, Inès speaks of going first "tomorrow morning", which is
 * day 0. Within one table no group of people occurs twice, though the same pair may have a
 * discussion in both.
 */
export interface Discussion {
  /**
   * Everyone who takes part, including those who have not written: Camille belongs to the fair's
   * discussion with Judith but has no line in it. Each author of a line is listed here, which the
   * types do not enforce, so a new author must be added by hand.
   */
  people: string[];
  /**
   * Written from the earliest to the latest; keep that order when adding a line, since the types
   * do not check it. A meeting's key links its lines: Noé requests "stairs" on day -2 at 14:58 and
   * Camille accepts "stairs" at 15:01. Keys are plain strings, so a misspelt one still compiles. A
   * request or invitation may stay unanswered, as "barge" and "store" do.
   */
  lines: Line[];
}

// biome-ignore format: one message a line
export const fairDiscussions: Discussion[] = [
  { people: [camille, ines], lines: [
    [camille, -5, '09:12', 'Bonjour Inès ! J’ai retrouvé un plan de 1911 : votre rivière fait un coude sous notre école.'],
    [ines, -5, '09:40', 'Je le savais ! Vous pouvez l’apporter ? J’aurai le calque de 1952.'],
    [camille, -5, '09:43', 'Il est déjà dans mon sac.'],
    [ines, -1, '18:05', 'Je passe en premier demain matin dans la Nef. On se retrouve juste après, côté fleuve ?'],
  ] },
  { people: [camille, noe], lines: [
    [noe, -3, '18:30', 'Bonjour Camille, merci d’avoir accepté. Votre école cherche toujours un escalier ?'],
    [camille, -3, '18:42', 'Toujours ! L’ancien ne passe plus la commission de sécurité.'],
    [noe, -3, '18:44', 'Quelle hauteur à monter ?'],
    [camille, -3, '18:51', '2,89 m de sol à sol.'],
    [noe, -3, '18:52', 'Droit ou tournant ?'],
    [camille, -3, '18:55', 'Droit, avec un palier si possible.'],
    [noe, -3, '19:02', 'Je regarde dans le stock demain.'],
    [noe, -2, '14:20', 'Nous avons reçu un escalier en chêne, 17 marches. Il vient d’une école, il retournerait volontiers dans une école.'],
    [camille, -2, '14:31', '17 marches de 17 cm, c’est exactement notre hauteur.'],
    [noe, -2, '14:33', 'Il l’a fait exprès.'],
    [camille, -2, '14:35', 'Et la rampe ?'],
    [noe, -2, '14:40', 'En fonte, complète. Il faudra la rehausser de dix centimètres.'],
    [camille, -2, '14:48', 'Vous avez un diagnostic plomb ?'],
    [noe, -2, '14:50', 'Oui, négatif. Je vous l’apporte.'],
    [noe, -2, '14:58', { request: 'stairs' }],
    [camille, -2, '15:01', { accept: 'stairs' }],
    [camille, -2, '15:02', 'Parfait. Je passe au stand avec les cotes.'],
    [noe, -1, '09:15', 'Nous montons le stand ce matin. Trois marches y seront, pour l’essayer.'],
    [camille, -1, '09:30', 'Je viendrai avec de bonnes chaussures.'],
    [noe, -1, '11:05', 'Judith veut voir notre réserve. Cela vous dit ?'],
    [noe, -1, '11:06', { invite: 'store' }],
    [camille, -1, '12:10', 'Je vérifie mon programme et je vous dis.'],
    [camille, -1, '12:12', 'Il faudra aussi parler du transport.'],
    [noe, -1, '12:20', 'Par le fleuve, si vous avez un quai. Proposez-moi un créneau.'],
    [camille, -1, '12:26', { request: 'barge' }],
  ] },
  { people: [camille, judith], lines: [
    [judith, -1, '16:28', 'Il reste deux places pour la balade des arbres, si cela vous tente.'],
    [judith, -1, '16:30', { request: 'closing' }],
  ] },
  { people: [camille, ines, noe], lines: [
    [ines, -2, '10:05', 'Switching to English, as I’ll forward this to our Rotterdam partners. Could the school yard open onto the river?'],
    [camille, -2, '10:20', 'It could, if we find a footbridge that costs next to nothing.'],
    [noe, -2, '10:24', 'I know of one. Eleven metres, slightly used.'],
  ] },
];

// biome-ignore format: one message a line
export const councilDiscussions: Discussion[] = [
  { people: [camille, ines], lines: [
    [ines, -2, '21:10', 'Will you be on the boat? Bring a warm coat, the weir makes its own weather.'],
    [camille, -2, '21:25', 'I wouldn’t miss it. I have only ever seen that weir on a map.'],
  ] },
  { people: [camille, judith], lines: [
    [judith, -1, '10:02', 'Votre maire a relu la charte ?'],
    [camille, -1, '10:15', 'Oui. Elle signe dix phrases sur onze.'],
    [judith, -1, '10:18', { request: 'charter' }],
  ] },
];
