import { registerTexts } from '#app/components/labels/featureTexts.ts';
import en from './en.json';
import fr from './fr.json';

/** The texts of the profile and preference screens. Importing this file is enough to use them. */
export const userProfileResources = { en, fr };

registerTexts(userProfileResources);
