/** What the events and the website wear: their colours and the organiser's sign. */
import type { Media, Picture } from './media.ts';
import { sign } from './pictures/sign.ts';
import { day, evening } from './pictures/town.ts';

/** The strong colour, its shade for hovering and its tint for quiet grounds. */
export interface Colours {
  main: string;
  deep: string;
  pale: string;
}

export interface Dress {
  colours: Colours;
  sign: Picture;
  /** For dark grounds. */
  whiteSign: Picture;
}

export const riverBlue: Colours = { main: day.sky, deep: day.water, pale: '#e6eafc' };
export const duskPurple: Colours = { main: evening.sky, deep: evening.water, pale: '#f0e6f4' };

export const dressed = (colours: Colours, media: Media): Dress => ({
  colours,
  sign: media.add('sign.svg', () => sign('#17181c', riverBlue.main)),
  whiteSign: media.add('sign-white.svg', () => sign('#ffffff', day.sun)),
});
