/*
 * Registers the workspace's blocs on import and exports its shell as `indexRoute`.
 */
import './texts/register.ts';
import './shell/workspaceKit.css';
import { prepareBlocs } from './prepareBlocs.ts';

prepareBlocs();

export { PartnerWorkspaceShell as indexRoute } from './shell/PartnerWorkspaceShell.tsx';
