/** The widgets that most forms use, in one piece. */
import './widgets/widgets.css';

export const files = import.meta.glob<Record<string, unknown>>(['./widgets/*.tsx', '!./widgets/*.test.tsx'], {
  eager: true,
});
