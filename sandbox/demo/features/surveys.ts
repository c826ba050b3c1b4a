/** The default surveys of a session and of the event, and an ideas box that is open to all. */
import type { Entity } from '../../model.ts';
import type { DemoFeature } from '../feature.ts';
import { defineField, formEntry } from '../fields.ts';
import { guid } from '../random.ts';
import { bloc, content, group, menuEntry, page, textNode, titled } from '../templates/parts.ts';
import { bag } from '../text.ts';

/**
 * Defines three surveys and the page that presents two of them. In each survey `template` declares
 * the fields and their types, while `formTemplate` arranges them by name and picks the control, so
 * a field must appear in both under the same name. The session survey comes from `both`; the event
 * survey, the ideas box, their page and the menu entries come from `main`. The constant below lets
 * a field be marked with the shorthand `{ isMandatory }`.
 */
const isMandatory = true;

/**
 * The rating is stored as a number and shown with the `rating` control. It is mandatory, while the
 * comment may be left empty.
 */
const sessionSurvey: Entity = {
  id: guid('survey:session'),
  surveyId: 'session',
  title: bag('This session', 'Cette session'),
  scope: 'Session',
  isDefault: true,
  allowOffline: true,
  template: {
    fields: [
      defineField('rating', 'number', bag('How was it?', 'C’était comment ?'), { isMandatory }),
      defineField('comment', 'multilinetext', bag('A word for the speakers', 'Un mot pour les intervenants')),
    ],
  },
  formTemplate: { groups: [{ fields: [formEntry('rating', { type: 'rating' }), formEntry('comment')] }] },
};

/**
 * The invitation further down promises four questions that can be answered without a network. That
 * matches the four fields here and `allowOffline`, so adding a question or dropping the flag means
 * rewriting that text in both languages. The form splits the fields into three titled groups, and
 * only the rating is mandatory.
 */
const eventSurvey: Entity = {
  id: guid('survey:event'),
  surveyId: 'event',
  title: bag('Your opinion', 'Votre avis'),
  scope: 'Event',
  isDefault: true,
  allowOffline: true,
  allowFireAndForget: true,
  template: {
    fields: [
      defineField('rating', 'number', bag('How was Rive Neuve?', 'Rive Neuve, c’était comment ?'), {
        isMandatory,
      }),
      defineField('liked', 'multiselectlist', bag('What did you enjoy most?', 'Qu’avez-vous préféré ?'), {
        values: {
          talks: bag('The talks', 'Les conférences'),
          workshops: bag('The workshops', 'Les ateliers'),
          stands: bag('The stands', 'Les stands'),
          people: bag('The people I met', 'Les rencontres'),
        },
      }),
      defineField('again', 'bool', bag('Will you come back?', 'Reviendrez-vous ?')),
      defineField('text', 'multilinetext', bag('What should we change?', 'Que devrions-nous changer ?')),
    ],
  },
  formTemplate: {
    groups: [
      {
        titles: bag('Your visit', 'Votre visite'),
        fields: [formEntry('rating', { type: 'rating' }), formEntry('liked', { type: 'tags' })],
      },
      { titles: bag('Next year', 'L’an prochain'), fields: [formEntry('again', { type: 'yesno' })] },
      { titles: bag('The last word', 'Le dernier mot'), fields: [formEntry('text')] },
    ],
  },
  configuration: { saveOnTheFly: true, customlabels: { btnvalidate: bag('Send', 'Envoyer') } },
};

/**
 * Shares the scope `Event` with the survey above but has no `isDefault`, which is why the page
 * asks for it by `surveyId`. `allowAnonymous` backs the promise on the page that no account is
 * needed, and `allowMultipleAnswers` lets one person post several ideas. The place is optional;
 * the idea is not.
 */
const ideasBox: Entity = {
  id: guid('survey:ideas'),
  surveyId: 'ideas',
  title: bag('Ideas box', 'Boîte à idées'),
  scope: 'Event',
  allowAnonymous: true,
  allowMultipleAnswers: true,
  template: {
    fields: [
      defineField('place', 'text', bag('Which town or neighbourhood?', 'Quelle ville, quel quartier ?')),
      defineField('idea', 'multilinetext', bag('Your idea', 'Votre idée'), { isMandatory }),
    ],
  },
  formTemplate: { groups: [{ fields: [formEntry('place'), formEntry('idea')] }] },
  configuration: { customlabels: { btnvalidate: bag('Post my idea', 'Déposer mon idée') } },
  surveyEndTemplate: group('div', 'thanks', [
    textNode('h3', 'bloc-accent', bag('Thank you!', 'Merci !')),
    textNode(
      'p',
      'bloc-lighttext',
      bag('We read the ideas out every evening.', 'Nous lisons les idées à voix haute chaque soir.'),
    ),
  ]),
};

const title = bag('Have your say', 'Donner son avis');
/**
 * `feedback` is the key of the page under `contentPages`, and has to change with it.
 */
const menuItem = menuEntry(title, 'smile', { content: 'feedback' });

const invitation = bag(
  'Four questions, two minutes. The next edition is built from your answers, and you can give them without a network.',
  'Quatre questions, deux minutes. La prochaine édition se construit avec vos réponses, que vous pouvez donner même sans réseau.',
);

/**
 * This teaser gives a scope and no survey id, so it relies on `eventSurvey` being the one marked
 * as default for that scope. Its `surveyteaser` template is registered by `main` below. The action
 * overrides the label and names no target.
 */
const teaser = content(
  'feedback-teaser',
  'teasersurvey',
  { scope: 'Event', template: 'surveyteaser' },
  { ...titled(title), actions: [{ label: bag('Answer the survey', 'Répondre au questionnaire') }] },
);

/**
 * Names its survey by `surveyId`, so it must repeat the id given in `ideasBox`.
 */
const ideas = content(
  'feedback-ideas',
  'survey',
  { surveyId: 'ideas', fieldPrefix: 's_' },
  titled(bag('Ideas box', 'Boîte à idées'), {
    description: bag(
      'What would make your street better? No account needed.',
      'Qu’est-ce qui rendrait votre rue meilleure ? Aucun compte n’est nécessaire.',
    ),
  }),
);

/**
 * The session survey stands alone in `both`, since nothing on the feedback page refers to it. The
 * teaser, its template, the ideas box and the page depend on one another and therefore stay
 * together in `main`.
 */
export const feature: DemoFeature = {
  both: () => ({ entities: { survey: [sessionSurvey] } }),
  main: () => ({
    entities: { survey: [eventSurvey, ideasBox] },
    itemTemplates: {
      surveyteaser: {
        template: textNode('p', 'invitation', invitation),
        customCSS:
          '##contentid .invitation { max-width: 40em; margin: 0; font-size: 1.125rem; text-align: left; }',
      },
    },
    contentPages: {
      feedback: page(title, [
        bloc('feedback', [teaser], { themePreset: 'lightgreybloc' }),
        bloc('ideas', [ideas], { themePreset: 'whitebloc' }),
      ]),
    },
    menuEntries: { takingPart: [[50, menuItem]], pagefooter: [[85, menuItem]] },
  }),
};
