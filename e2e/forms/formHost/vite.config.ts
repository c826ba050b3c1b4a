/*
 * Builds the app from its own configuration plus a plugin that brings the form host's registration
 * into the entry module.
 */
import { mergeConfig, type Plugin } from 'vite';
import appConfig from '../../../vite.config.ts';

const formHost: Plugin = {
  name: 'form-host',
  // The import is evaluated before the entry's own code; null leaves a module unchanged.
  transform: (code, id) =>
    id.endsWith('/app/appEntry.tsx') ? `import '/e2e/forms/formHost/register.ts';\n${code}` : null,
};

export default mergeConfig(appConfig, { plugins: [formHost], logLevel: 'warn' });
