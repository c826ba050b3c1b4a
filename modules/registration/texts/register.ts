/*
 * Registers the module's English and French texts on import.
 */
import { registerTexts } from '#app/components/labels/featureTexts.ts';
import en from './en.json';
import fr from './fr.json';

export const registrationResources = { en, fr };

registerTexts(registrationResources);
