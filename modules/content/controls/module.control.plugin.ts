import * as React from 'react';

export { BlocPlugin } from './BlocPlugin.tsx';

// Organisers' components are made with the page's own React.
Object.assign(globalThis, { React });
