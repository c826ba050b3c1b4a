/*
 * Registers the form host under the name that formPage.ts gives its content, and loads the
 * component when it is first rendered.
 */
import { lazy } from 'react';
import { registerBloc } from '#app/pages/blocRegistry.ts';

registerBloc('formhost', { component: lazy(() => import('./BlocFormHost.tsx')) });
