import { readFileSync } from 'node:fs';
import { defineConfig, type Plugin } from 'vite';
import { alias, onLog } from './vite.config.ts';

/** PDF files hold the characters that they use, and without node_modules the back end needs fonts of its own. */
const font: Plugin = {
  name: 'font',
  generateBundle() {
    for (const [name, weight] of Object.entries({ msyh: 'Regular', msyhbd: 'Bold' })) {
      const source = readFileSync(`node_modules/@embedpdf/fonts-sc/fonts/NotoSansHans-${weight}.otf`);
      this.emitFile({ type: 'asset', fileName: `assets/${name}.otf`, source });
    }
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
