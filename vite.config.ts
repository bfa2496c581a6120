import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin, type Rolldown } from 'vite';

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url));

export const alias = { '@': at('./src'), '@backend': at('./backend') };

const EXAMPLES = /[\\/]backend[\\/](.+[\\/]examples|story)[\\/]/;

/** While developing, the local back end answers in the same process and reloads with its sources. */
function localBackend(): Plugin {
  return {
    name: 'local-backend',
    apply: 'serve',
    configureServer(server) {
      process.env.FAULTS ??= '1';
      server.middlewares.use(async (request, response, next) => {
        try {
          const { handle } = (await server.ssrLoadModule('/backend/app.ts')) as typeof import('./backend/app');
          if (!(await handle(request, response))) next();
        } catch (error) {
          // A half-written file was saved: the next save may mend it.
          next(error);
        }
      });
      // Edited templates, codes and texts are seen at once.
      server.watcher.on('all', (_, file) => {
        if (EXAMPLES.test(file)) server.ws.send({ type: 'full-reload' });
      });
    },
  };
}

/**
 * The kit marks a thousand files for servers that draw, and models are found by their folder besides being imported by
 * name. Notes about that would hide a real one.
 */
const EXPECTED = new Set(['MODULE_LEVEL_DIRECTIVE', 'INEFFECTIVE_DYNAMIC_IMPORT']);
export const onLog: Rolldown.InputOptions['onLog'] = (level, log, tell) => {
  if (!EXPECTED.has(log.code ?? '')) tell(level, log);
};

/**
 * A first screen loads few files: one with the sign-in page, one with what every screen at a desk needs, and one with what
 * many of the others share. Forms and the rules that templates name follow with the first of them. Whatever these files
 * import statically comes along.
 */
const FILES = [
  { name: 'start', test: /[\\/](main|LoginPage|rootItem|access[\\/]models[\\/]menu)\.tsx?$/, priority: 3 },
  {
    name: 'desk',
    test: /[\\/](offers|headerItem|BackOffice|IndexPage|ListScreen|commonWidgets|displays)\.tsx?$/,
    priority: 2,
  },
  { name: 'forms', test: /[\\/](pluginTables|formWidgets)\.ts$/, priority: 0 },
  { name: 'shared', minShareCount: 8, priority: 1 },
];

export default defineConfig({
  base: './',
  resolve: { alias },
  plugins: [react(), ...(process.env.VITEST ? [] : [localBackend()])],
  build: {
    outDir: 'dist/client',
    emptyOutDir: true,
    chunkSizeWarningLimit: 1500,
    rolldownOptions: {
      input: { index: at('./index.html'), main: at('./main.html'), unsupported: at('./unsupported.html') },
      output: { codeSplitting: { groups: FILES } },
      onLog,
    },
  },
});
