import { readFileSync } from 'node:fs';
import { defineConfig, type Plugin } from 'vite';
import { alias, onLog } from './vite.config.ts';

/** PDF files hold the characters that they use, and without node_modules the back end needs a font of its own. */
const font: Plugin = {
  name: 'font',
  generateBundle() {
    const source = readFileSync('node_modules/@embedpdf/fonts-sc/fonts/NotoSansHans-Regular.otf');
    this.emitFile({ type: 'asset', fileName: 'assets/msyh.otf', source });
  },
};

/** The local back end as one file that runs without node_modules. */
export default defineConfig({
  resolve: { alias },
  publicDir: false,
  plugins: [font],
  ssr: { noExternal: true, target: 'node' },
  build: {
    ssr: 'backend/main.ts',
    outDir: 'dist/backend',
    emptyOutDir: true,
    target: 'node20',
    rolldownOptions: { onLog },
  },
});
