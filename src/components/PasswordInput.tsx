import { Input, type InputProps } from 'antd';
import { useEffect, useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import styles from './passwordInput.module.css';

const COLORS = ['#d4380d', '#fa8c16', '#d4b106', '#7cb305', '#389e0d'] as const;
const words = () => [
  trStr('很弱', 'Very weak'),
  trStr('弱', 'Weak'),
  trStr('一般', 'Fair'),
  trStr('强', 'Strong'),
  trStr('很强', 'Very strong'),
];

interface Props extends InputProps {
  /** What the password has to be like, said until something is typed. */
  hint?: string;
}

/** A password input with five bars below it that show how hard the password is to guess. */
export function PasswordInput({ hint, ...props }: Props) {
  const text = String(props.value ?? '');
  const level = useStrength(text);
  return (
    <>
      <Input.Password {...props} />
      {/* The line is there from the start, so that nothing moves when the bars come. */}
      <div className={styles.strength} role="status">
        {!text && hint}
        {level >= 0 && (
          <>
            {COLORS.map((color, at) => (
              <i key={color} style={{ background: at <= level ? COLORS[level] : undefined }} />
            ))}
            <span>{words()[level]}</span>
          </>
        )}
      </div>
    </>
  );
}

/** From 0 to 4; -1 for no text, and until the estimator has been loaded. */
function useStrength(text: string): number {
  const [estimate, setEstimate] = useState<(text: string) => number>();
  const isTyping = text !== '';
  useEffect(() => {
    if (isTyping) loadEstimator().then((loaded) => setEstimate(() => loaded), console.error);
  }, [isTyping]);
  return isTyping && estimate ? estimate(text) : -1;
}

async function loadEstimator(): Promise<(text: string) => number> {
  const [{ ZxcvbnFactory }, { adjacencyGraphs, dictionary }] = await Promise.all([
    import('@zxcvbn-ts/core'),
    import('@zxcvbn-ts/language-common'),
  ]);
  const estimator = new ZxcvbnFactory({ graphs: adjacencyGraphs, dictionary });
  return (text) => estimator.check(text).score;
}
