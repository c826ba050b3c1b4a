import react from '@vitejs/plugin-react';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  plugins: [react()],
  // Relative addresses: the same build starts from a web server and from a phone shell's local files.
  base: './',
  build: { target: 'es2022', chunkSizeWarningLimit: 1000 },
  test: {
    include: ['{app,modules,lib,scripts,sandbox,tools}/**/*.test.{ts,tsx}'],
    restoreMocks: true,
  },
});
