/*
 * Registers the queue's English and French texts as a side effect of importing it.
 */
import { registerTexts } from '#app/components/labels/featureTexts.ts';
import en from './en.json';
import fr from './fr.json';

registerTexts({ en, fr });
