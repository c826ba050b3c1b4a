/** Registration for the event. */
import type { DemoFeature } from '../feature.ts';
import { article } from '../templates/article.ts';
import { type Bloc, bloc, type Config, content } from '../templates/parts.ts';
import { bag } from '../text.ts';

const registrationPages: Record<string, Config> = {
  visitor: article(
    'visitor',
    bag('Registration', 'Inscription'),
    bag(
      '<p>A pass is valid for the three days, the boats and the long table. It is free for students, job seekers and anyone who arrives with a plan of their own street.</p><p>Come to the welcome desk with your name and a smile: your badge takes two minutes.</p>',
      '<p>Le pass est valable pour les trois jours, les bateaux et la grande tablée. Il est gratuit pour les étudiants, les personnes en recherche d’emploi et toutes celles qui viennent avec un plan de leur rue.</p><p>Présentez-vous à l’accueil avec votre nom et un sourire : votre badge est prêt en deux minutes.</p>',
    ),
  ),
};

/** The banner for users who are not registered. */
const invitation = (): Bloc =>
  bloc(
    'join',
    [
      content('join-banner', 'teaserbanner', {
        icon: { className: 'velmar-ticket' },
        text: bag(
          'Three days, the boats and the long table: one pass.',
          'Trois jours, les bateaux et la grande tablée : un seul pass.',
        ),
        action: { title: bag('Join us', 'Venez'), link: { registration: 'visitor' } },
      }),
    ],
    { themePreset: 'primarycolorbloc', smallMargin: true, requireRegistration: false },
  );

export const feature: DemoFeature = {
  main: () => ({
    registrationPages,
    blocs: { home: [[50, invitation()]] },
    configuration: { registration: { defaultRegistrationPage: 'registration/visitor' } },
  }),
};
