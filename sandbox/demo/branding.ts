/** The colours and the organiser's logo of an event or a website. */
import type { Media, Picture } from './media.ts';
import { organiserLogo } from './pictures/organiserLogo.ts';
import { day, evening } from './pictures/town.ts';

/** The primary colour, a darker shade for hover states and a tint for backgrounds. */
export interface Colours {
  main: string;
  deep: string;
  pale: string;
}

export interface Branding {
  colours: Colours;
  logo: Picture;
  /** For dark backgrounds. */
  whiteLogo: Picture;
}

export const riverBlue: Colours = { main: day.sky, deep: day.water, pale: '#e6eafc' };
export const duskPurple: Colours = { main: evening.sky, deep: evening.water, pale: '#f0e6f4' };

export const createBranding = (colours: Colours, media: Media): Branding => ({
  colours,
  logo: media.add('sign.svg', () => organiserLogo('#17181c', riverBlue.main)),
  whiteLogo: media.add('sign-white.svg', () => organiserLogo('#ffffff', day.sun)),
});
