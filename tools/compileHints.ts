import type { Plugin } from 'vite';

/** The chunks that the first page runs (`chunkGroups.ts`). */
const startupChunks = ['index', 'react', 'app', 'teasers'];

/**
 * Has V8 compile the start-up chunks whole, on another thread and while they download. Otherwise it compiles each
 * function at its first call, on the main thread. Other engines ignore the comment.
 */
export const compileHints = (): Plugin => ({
  name: 'compile-hints',
  generateBundle: {
    // The hint only counts before any code, and Vite puts its table of preloads above a banner.
    order: 'post',
    handler({ sourcemap }, bundle) {
      // The maps are already written, and would be one line off.
      if (sourcemap) return;
      for (const file of Object.values(bundle)) {
        if (file.type === 'chunk' && startupChunks.includes(file.name)) {
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`;
        }
      }
    },
  },
});
