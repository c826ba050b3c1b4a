/** Boolean controls. Each reports the requested value; the parent stores it. */
export { CheckBox } from './CheckBox.tsx';
export { OnOffToggle } from './OnOffToggle.tsx';
export { Toggle } from './Toggle.tsx';
