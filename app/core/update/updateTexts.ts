import type { TextResources } from '#app/types/texts.ts';

/** Update texts, bundled because they can show before the app's translations have loaded. */
export const updateTexts: TextResources = {
  fr: {
    'update.available': "Une mise à jour d'velmar disponible.",
    'update.available.desc':
      "Afin de garantir le bon fonctionnement d'velmar, veuillez mettre à jour l'application.",
    'update.apply': 'OK',
    'update.ignore': 'Annuler',
    'codepush.available': "Une mise à jour des données de l'événement est disponible.",
    'appupdating.check': "Vérification de la mise à jour de l'événement...",
    'appupdating.downloading': "Récupération de la mise à jour de l'événement...",
    'appupdating.installing': "Décompression de la mise à jour de l'événement...",
    'appupdating.installed': 'Mise à jour appliquée avec succès !',
    'appupdating.error': 'Une erreur est survenur lors de la récupération de la mise à jour...',
  },
  en: {
    'update.available': 'An update is available',
    'update.available.desc': 'In order to ensure that velmar is working properly, please update it.',
    'update.apply': 'OK',
    'update.ignore': 'Ignore',
    'codepush.available': 'An update of the event data is available.',
    'appupdating.check': 'Checking for event update...',
    'appupdating.downloading': 'Downloading event update...',
    'appupdating.installing': 'Applying event update...',
    'appupdating.installed': 'Update successfully installed!',
    'appupdating.error': 'An error has occured during event update...',
  },
};
