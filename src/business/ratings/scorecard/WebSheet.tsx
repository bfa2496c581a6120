import { useLayoutEffect, useRef, useState } from 'react';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import type { WebSheetProps } from '@/forms/widgets/parts/webSheet';
import {
  missingIn,
  newInput,
  type RatingInput,
  recomputed,
  type ScorecardTemplate,
  withValue,
  withVariables,
} from './scorecard';
import { WebSheetUI } from './WebSheetUI';

/** What screens find on their form under the name of the field. */
export interface ScorecardHandle {
  /** False, with the empty cells marked, while something required is missing. */
  validate(): boolean;
  handleInputChange(address: string, value: unknown): void;
  /** Values from outside, which formulas read by their names. */
  handleVariablesChange(variables: Readonly<Record<string, unknown>>): void;
}

/** The scorecard of a rating: drawn from what was filled in before, else from its template. */
export default function WebSheet({
  ratingConfig,
  ratingInstance,
  refData,
  readonly,
  disabled,
  ...more
}: WebSheetProps) {
  const { onChange, setRef, id } = more;
  const [input, setInput] = useState(() =>
    readonly && ratingInstance
      ? (ratingInstance as RatingInput)
      : opened(ratingConfig as ScorecardTemplate, ratingInstance as RatingInput | undefined, refData),
  );
  const [isChecked, setChecked] = useState(false);
  const newest = useRef(input);

  const take = (next: RatingInput) => {
    newest.current = next;
    setInput(next);
    onChange(next);
  };
  const handle: ScorecardHandle = {
    validate() {
      setChecked(true);
      return !newest.current || !missingIn(newest.current).length;
    },
    handleInputChange: (address, value) => newest.current && take(withValue(newest.current, address, value)),
    handleVariablesChange(variables) {
      const next = newest.current && withVariables(newest.current, variables);
      if (next && next !== newest.current) take(next);
    },
  };
  const made = useRef(handle);
  const atFirst = useRef(() => {
    setRef(made.current);
    // Fresh values from outside have changed what was filled in before.
    if (ratingInstance && input !== ratingInstance) onChange(input);
  });
  // Before a save that waits for this drawing goes on.
  useLayoutEffect(() => atFirst.current(), []);

  if (!input) return <Nothing isInside>{trStr('评级模板没有表格', 'The rating template has no sheet')}</Nothing>;
  return (
    <div id={id}>
      <WebSheetUI
        input={input}
        readonly={readonly || disabled}
        validateCells={isChecked ? missingIn(input) : undefined}
        onInput={handle.handleInputChange}
      />
    </div>
  );
}

function opened(
  { model, ...template }: ScorecardTemplate,
  instance: RatingInput | undefined,
  outside: unknown,
): RatingInput | undefined {
  const variables = (outside ?? {}) as RatingInput['variables'];
  if (instance) return recomputed(withVariables(instance, { ...instance.variables, ...variables }));
  return model && newInput({ ...template, model }, variables);
}
