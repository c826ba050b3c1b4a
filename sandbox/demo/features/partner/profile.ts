/** The exhibitor's profile page and its form. */
import type { DemoFeature } from '../../feature.ts';
import { defineField } from '../../fields.ts';
import { guid } from '../../random.ts';
import { type Config, content, titled } from '../../templates/parts.ts';
import { workspacePage } from '../../templates/workspace.ts';
import { bag } from '../../text.ts';

/**
 * Contributes a workspace page whose content names a form template by id, and the template entity
 * stored under that same id. The groups hold field keys and display options, not field
 * definitions. Of the keys used here, the feature itself defines just eventThemes, as a static
 * entities field of Exhibitor.
 */
const formTemplateId = guid('form:exhibitor');
const title = bag('Company profile', 'Fiche société');
const description = bag(
  'What visitors read about you in the app.',
  'Ce que les visiteurs lisent de vous dans l’application.',
);

/**
 * The spread comes after the default type, so an entry can replace it: activity passes type tags
 * and becomes { key: 'activity', type: 'tags' }, while website keeps type field.
 */
const entry = (key: string, more: Config = {}) => ({ key, type: 'field', ...more });

const groups = [
  {
    key: 'company',
    titles: bag('Your company', 'Votre société'),
    display: 'columns',
    fields: [
      entry('name', { autoTrim: true }),
      entry('stand', { isReadOnly: true }),
      entry('website'),
      entry('mail'),
    ],
  },
  {
    key: 'presentation',
    titles: bag('Presentation', 'Présentation'),
    fields: [
      entry('tagline'),
      entry('description'),
      entry('activity', { type: 'tags' }),
      entry('eventThemes'),
    ],
  },
];

export const feature: DemoFeature = {
  both: () => ({
    workspace: [
      workspacePage('partnerprofile', title, [
        content('profile', 'partnerprofile', { formTemplateId }, titled(title, { description })),
      ]),
    ],
    fields: {
      Exhibitor: [defineField('eventThemes', 'entities', bag('Themes', 'Thèmes'), { isStatic: true })],
    },
    entities: { entityformtemplate: [{ id: formTemplateId, template: { groups } }] },
  }),
};
