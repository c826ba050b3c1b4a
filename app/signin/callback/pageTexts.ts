/**
 * Texts of the callback pages in French and English, looked up by key and language.
 */
export const availableLanguages = ['fr', 'en'] as const;
export type PageLanguage = (typeof availableLanguages)[number];

export function getLngCode(code: string | null | undefined): PageLanguage {
  // Matches exact codes: "fr" gives "fr", while "fr-FR", "FR", null and undefined fall back to
  // "en".
  return availableLanguages.find((language) => language === code) ?? 'en';
}

const texts = {
  processing: { fr: 'traitement en cours', en: 'processing' },
  userloading: { fr: 'chargement des données utilisateur en cours', en: 'loading user data' },
  logoutsucceed: {
    fr: "déconnexion réussie, vous pouvez maintenant retourner dans l'application",
    en: 'logout succeed, you can go back now into the application',
  },
  erroroccured: { fr: "une erreur s'est produite", en: 'an error has occured' },
};

export function pageText(key: keyof typeof texts, language: PageLanguage): string {
  // Has no fallback: `language` must already be one of `availableLanguages`, as `getLngCode`
  // returns.
  return texts[key][language];
}
