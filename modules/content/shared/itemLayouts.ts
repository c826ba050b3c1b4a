/** The default columns of lists and teasers, by visual state. */

const narrow = { XXS: 'col1', XXXS: 'col1', XXXXS: 'col1' };

export const twoColumns = { default: 'col2', L: 'col2', M: 'col1', S: 'col2', ...narrow };
export const threeColumns = { default: 'col3', L: 'col3', M: 'col3', XS: 'col2', ...narrow };
