import { diffWordsWithSpace } from 'diff';

interface Props {
  text: string;
  other: string;
  /** How the marked words are meant: gone from the old text, or come into the new one. */
  mark: 'del' | 'ins';
}

const COLORS = { del: '#ffe1dd', ins: '#d3f3dc' };

/** One of two texts that stand side by side; the words that the other one doesn't have are marked. */
export const ComparedText = ({ text, other, mark: Mark }: Props) => (
  <span style={{ whiteSpace: 'pre-wrap' }}>
    {diffWordsWithSpace(other, text)
      .filter(({ removed }) => !removed)
      .map(({ value, added }, at) =>
        added ? (
          <Mark key={`${at} ${value}`} style={{ background: COLORS[Mark], textDecoration: 'none' }}>
            {value}
          </Mark>
        ) : (
          value
        ),
      )}
  </span>
);
