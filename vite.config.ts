import react from '@vitejs/plugin-react';
import { defineConfig } from 'vitest/config';
import { signInLibraries, signInPages } from './app/signin/library/vitePlugin.ts';
import { chunkGroups } from './tools/chunkGroups.ts';
import { classicScripts } from './tools/classicScripts.ts';
import { compileHints } from './tools/compileHints.ts';
import { icons } from './tools/icons/vitePlugin.ts';
import { licences, licencesFile } from './tools/licences.ts';
import { LongJourneysFirst } from './tools/longJourneysFirst.ts';
import { moduleFiles } from './tools/moduleFiles.ts';
import { namedFiles } from './tools/namedFiles.ts';
import { SecondTries } from './tools/secondTries.ts';
import { startupFiles } from './tools/startupFiles.ts';

const unitTests = {
  // Node.js has had a web storage of its own since version 25, which hides jsdom's. Older versions refuse the option.
  execArgv: process.allowedNodeEnvironmentFlags.has('--webstorage') ? ['--no-webstorage'] : [],
  setupFiles: ['app/testing/dropTimers.ts'],
  restoreMocks: true,
  // Generous, so that a busy machine doesn't fail tests: the benchmarks measure speed.
  testTimeout: 120_000,
  expect: { poll: { timeout: 10_000 } },
};

export default defineConfig({
  plugins: [
    react(),
    signInPages(),
    classicScripts({
      ...signInLibraries,
      'scripts/icsgeneration/ics.js': { entry: 'scripts/icsgeneration/ics.ts' },
      'scripts/icsgeneration/timezones.js': { entry: 'scripts/icsgeneration/timezones.ts' },
    }),
    icons(),
    startupFiles(),
    moduleFiles(),
    compileHints(),
    namedFiles(),
    licences(),
  ],
  // Relative URLs: the same build starts from a web server and from a phone shell's local files.
  base: './',
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 600,
    license: { fileName: licencesFile },
    modulePreload: {
      // A chunk that imports only the bundler's runtime, as each date locale does, needs no line in the entry's table.
      resolveDependencies: (_file, files, { hostType }) =>
        hostType === 'js' && files.length === 2 && files[1]?.includes('rolldown-runtime') ? [] : files,
    },
    rolldownOptions: {
      input: ['index.html', 'scripts/showinstore.ts'],
      output: {
        codeSplitting: { groups: chunkGroups() },
        // No hash: external pages reference these scripts by URL.
        entryFileNames: ({ facadeModuleId }) =>
          facadeModuleId?.includes('/scripts/') ? 'scripts/[name].js' : 'assets/[name]-[hash].js',
      },
    },
  },
  worker: {
    rolldownOptions: { output: { entryFileNames: 'lib/workers/[name]-[hash].js' } },
  },
  test: {
    sequence: { sequencer: LongJourneysFirst },
    reporters: ['default', new SecondTries()],
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['{app,modules,lib,scripts,sandbox,tools}/**/*.test.{ts,tsx}'],
          benchmark: { include: ['bench/**/*.bench.ts'] },
          ...unitTests,
        },
      },
      {
        extends: true,
        test: {
          // The rules about dates once more, on a device far away from the event.
          name: 'unit-far-zone',
          include: [
            'app/{helpers/eventTime,pages/blocVisibility,pages/head/pageHead}.test.ts',
            'modules/{content/shared/selections,registration/checkExpirationDate}.test.ts',
            'modules/{agenda/shared/*,networking/teasers/*,partnerworkspace/shared/taskRules}.test.{ts,tsx}',
          ],
          env: { TZ: 'Asia/Tokyo' },
          ...unitTests,
        },
      },
      {
        extends: true,
        test: {
          name: 'e2e',
          include: ['e2e/**/*.test.ts'],
          exclude: ['e2e/browsers/**'],
          // About one whole run in two has had a journey that missed a moment. The run ends with its name.
          retry: 1,
          globalSetup: 'e2e/tour/sharedMemory.ts',
          testTimeout: 120_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 20_000 } },
        },
      },
      {
        extends: true,
        test: {
          name: 'browsers',
          include: ['e2e/browsers/*.test.ts'],
          testTimeout: 120_000,
          hookTimeout: 60_000,
        },
      },
    ],
  },
});
