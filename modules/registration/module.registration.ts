/*
 * Registers the multistep registration as a bloc when imported, along with its texts.
 */
import './texts/register.ts';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { BlocMultistepRegistration } from './BlocMultistepRegistration.tsx';

registerBloc('multistepregistration', { component: BlocMultistepRegistration });
