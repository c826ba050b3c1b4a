/** The shorter registrations: volunteers, the badge, the meals, and one that has closed. */
import type { Calendar } from '../calendar.ts';
import { action, type Config } from '../templates/parts.ts';
import { bag } from '../text.ts';
import { personForms } from './personForms.ts';
import { registrationPage, stepLabels } from './steps.ts';
import { notSent } from './visitorPage.ts';

/**
 * The form asks only for names, email and consent, so the kind of person and the job title come
 * from the default values. The closing text fills in {firstname} and {mail}, which are both asked
 * for in that form; removing either field there would affect this message.
 */
const volunteer = registrationPage(
  'volunteer',
  bag('Lend a hand', 'Donner un coup de main'),
  bag(
    'Half a day in a yellow scarf, and the rest of the event is yours.',
    'Une demi-journée en écharpe jaune, et le reste de l’événement est à vous.',
  ),
  {
    steps: [
      {
        type: 'personcreate',
        formTemplates: [personForms.volunteer.id],
        properties: { defaultValues: { kinds: ['attendee'], jobTitle: 'Bénévole' } },
        labels: stepLabels({
          'form.validate': bag('Count me in', 'Je participe'),
          'error.notsent': notSent,
          'registration.end': bag(
            '<h3>Thank you, {firstname}!</h3><p>We will write to {mail} with your shift.</p>',
            '<h3>Merci, {firstname} !</h3><p>Nous enverrons votre créneau à {mail}.</p>',
          ),
        }),
      },
      {
        type: 'personcreatefinal',
        registerActions: [
          { label: bag('See the programme', 'Voir le programme'), link: { target: 'allsessions' } },
        ],
      },
    ],
  },
);

/**
 * The account step comes first because the second one updates an existing person rather than
 * creating one. Its form covers names, company and job title, but not the email address, so that
 * can't be changed here.
 */
const badge = registrationPage(
  'badge',
  bag('Your badge', 'Votre badge'),
  bag('Check what we will print on it.', 'Vérifiez ce que nous allons y imprimer.'),
  {
    steps: [
      {
        type: 'personcreateaccount',
        description: bag(
          'A badge is personal: only its holder can change it.',
          'Un badge est personnel : vous seul pouvez le modifier.',
        ),
        labels: stepLabels({
          'registration.alwayslogged': bag(
            'You are logged in as <b>{firstname} {lastname}</b>.',
            'Vous utilisez le compte de <b>{firstname} {lastname}</b>.',
          ),
        }),
      },
      {
        type: 'personupdate',
        formTemplates: [personForms.badge.id],
        properties: {},
        labels: stepLabels({
          'form.validate': bag('Save', 'Enregistrer'),
          'error.notsent': notSent,
          'registration.end': bag('Your badge is up to date.', 'Votre badge est à jour.'),
        }),
      },
    ],
  },
);

/**
 * Splits the answer from its confirmation. The first step has only a "Next" button and a login
 * prompt; the texts for a failed sending and for the end belong to the second step, where the
 * visitor confirms. A step added between them should keep that order.
 */
const meals = registrationPage(
  'meals',
  bag('The long table', 'La grande tablée'),
  bag('Tell the kitchens what to cook for you.', 'Dites aux cuisines quoi vous préparer.'),
  {
    steps: [
      {
        type: 'personupdatedata',
        formTemplates: [personForms.meals.id],
        properties: {},
        labels: stepLabels({
          'form.validate': bag('Next', 'Suivant'),
          'registration.requirelogin': bag(
            'Log in to choose your meals.',
            'Connectez-vous pour choisir vos repas.',
          ),
        }),
      },
      {
        type: 'personsenddata',
        properties: {
          html: bag(
            '<p>{firstname}, shall we tell the kitchens?</p>',
            '<p>{firstname}, nous prévenons les cuisines ?</p>',
          ),
        },
        labels: stepLabels({
          'actions.register': bag('Confirm', 'Valider'),
          'error.notsent': notSent,
          'registration.end': bag('Noted. Enjoy your meal!', 'C’est noté. Bon appétit !'),
        }),
      },
    ],
  },
);

/**
 * A function, unlike the pages above, because its limit depends on the calendar. Days count from 0
 * for the first day of the event, so -30 at 18:00 lies thirty days before it. The step reuses the
 * volunteer form but applies to exhibitors; the message and the link to the exhibitors go with the
 * limit.
 */
const stand = (calendar: Calendar) =>
  registrationPage(
    'stand',
    bag('Run a stand', 'Tenir un stand'),
    bag('Thirty stands between the stages and the river.', 'Trente stands entre les scènes et le fleuve.'),
    {
      steps: [
        {
          type: 'personcreate',
          formTemplates: [personForms.volunteer.id],
          properties: { applyTo: ['exhibitor'] },
        },
      ],
      limitDate: {
        date: calendar.at(-30, '18:00'),
        message: bag('Every stand is taken this year', 'Tous les stands sont attribués cette année'),
        actions: [action(bag('Meet the exhibitors', 'Découvrir les exposants'), { target: 'allexhibitors' })],
      },
    },
  );

/**
 * Each key equals the id given to its registrationPage() call, which also names the content inside
 * the page. Only the stand needs the calendar; the other pages are built once, when the module
 * loads.
 */
export const otherPages = (calendar: Calendar): Record<string, Config> => ({
  volunteer,
  badge,
  meals,
  stand: stand(calendar),
});
