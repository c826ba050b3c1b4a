/** The default surveys of a session and of the event. */
import type { Entity } from '../../model.ts';
import type { DemoFeature } from '../feature.ts';
import { guid } from '../random.ts';
import { hasModule } from '../templates/standIns.ts';
import { type Bag, bag } from '../text.ts';

function survey(scope: string, title: Bag, question: Bag): Entity {
  const id = guid(`survey:${scope}`);
  return {
    id,
    surveyId: id,
    title,
    scope,
    isDefault: true,
    allowAnonymous: false,
    allowUnregistered: false,
    allowOffline: true,
    allowMultipleAnswers: false,
    allowFireAndForget: true,
    template: {
      fields: [
        { key: 'rating', type: 'number', labels: question, min: 1, max: 5, isMandatory: true },
        { key: 'comment', type: 'multilinetext', labels: bag('Anything else?', 'Autre chose ?') },
      ],
    },
    formTemplate: {
      groups: [
        {
          key: 'opinion',
          titles: bag('Your opinion', 'Votre avis'),
          fields: [
            { key: 'rating', type: 'rating' },
            { key: 'comment', type: 'field' },
          ],
        },
      ],
    },
    configuration: { saveOnTheFly: true },
  };
}

const surveys: Entity[] = [
  survey('Session', bag('This session', 'Cette session'), bag('How was it?', 'C’était comment ?')),
  survey('Event', bag('Rive Neuve', 'Rive Neuve'), bag('Would you come back?', 'Reviendrez-vous ?')),
];

export const feature: DemoFeature = {
  both: () => ({
    // A survey makes sessions offer "Evaluate", which needs the module.
    entities: { survey: hasModule('module.surveys') ? surveys : [] },
  }),
};
