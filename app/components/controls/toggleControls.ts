/** The small controls for yes and no. Each reports the wanted value and leaves it to its owner to keep it. */
export { CheckBox } from './CheckBox.tsx';
export { OnOffToggle } from './OnOffToggle.tsx';
export { Toggle } from './Toggle.tsx';
