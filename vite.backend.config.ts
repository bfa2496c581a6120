import { defineConfig } from 'vite';
import { alias, onLog } from './vite.config.ts';

/** The local back end as one file that runs without node_modules. */
export default defineConfig({
  resolve: { alias },
  publicDir: false,
  ssr: { noExternal: true, target: 'node' },
  build: {
    ssr: 'backend/main.ts',
    outDir: 'dist/backend',
    emptyOutDir: true,
    target: 'node20',
    rolldownOptions: { onLog },
  },
});
