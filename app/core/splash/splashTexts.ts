import type { TextResources } from '#app/types/texts.ts';

/** Texts of the device splash screen, bundled because it shows before any translations have loaded. */
export const splashTexts: TextResources = {
  fr: {
    enotfound: 'Veuillez vérifier votre connexion internet',
    retry: 'Réessayer',
    gohome: "Aller à l'accueil",
    loading: 'Chargement',
    loadingevent: "Chargement des données de l'évènement...",
    loadingrootwebsite: "Chargement des données de l'application...",
    'appupdating.check': 'Vérification de mise à jour',
    'appupdating.downloading': 'Téléchargement de la mise à jour',
    'appupdating.installing': 'Installation de la mise à jour',
    'appupdating.installed': 'Mise à jour installée',
    'appupdating.error': 'Erreur lors de la mise à jour',
    error: 'Une erreur est survenue',
  },
  en: {
    enotfound: 'Check your internet connection',
    retry: 'Retry',
    gohome: 'Go to the home page',
    loading: 'Loading',
    loadingevent: 'Loading event data...',
    loadingrootwebsite: 'Loading app data...',
    'appupdating.check': 'Check for update',
    'appupdating.downloading': 'Downloading update',
    'appupdating.installing': 'Installing update',
    'appupdating.installed': 'Update installed',
    'appupdating.error': 'Update error',
    error: 'An error has occured',
  },
};

/** The language of the device splash screen: the app's own choice, else the device's first one, else English. */
export function splashLanguage(
  preferred: string | null | undefined,
  deviceLanguage: string | undefined,
): string {
  const wanted = preferred ?? deviceLanguage?.split('-')[0];
  return wanted && Object.hasOwn(splashTexts, wanted) ? wanted : 'en';
}

/** Returns the built-in texts of a language with the non-empty overrides applied. */
export function splashTextsFor(
  language: string,
  overrides: TextResources | null | undefined,
): Record<string, string> {
  const own = overrides?.[language];
  return Object.fromEntries(
    Object.entries(splashTexts[language] ?? {}).map(([key, text]) => [key, own?.[key] || text]),
  );
}
