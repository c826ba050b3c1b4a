/*
 * Combines page inputs, route props and shell templates into one props type.
 */
import type { RouteProps } from '#app/components/router.tsx';
import type { PageInputs } from '#app/types/pages.ts';
import type { ShellTemplates } from './useShellTemplates.ts';

export type AppShellEventProps = PageInputs & RouteProps & ShellTemplates;
