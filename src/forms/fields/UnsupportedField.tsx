/*
 * Draws a notice where a field would stand, adding the field's id, a reason and the schema as
 * indented JSON only where each is given; without them the sentence still ends properly with its
 * full stop.
 */
import type { ReactNode } from 'react';

interface UnsupportedFieldProps {
  schema?: object;
  idSchema?: { $id?: string };
  reason?: string;
}

/** Stands in the place of a node that no field can draw. */
export function UnsupportedField({ schema, idSchema, reason }: UnsupportedFieldProps): ReactNode {
  return (
    <div className="unsupported-field">
      <p>
        Unsupported field schema
        {idSchema?.$id && (
          <>
            {' for field '}
            <code>{idSchema.$id}</code>
          </>
        )}
        {reason && (
          <>
            : <em>{reason}</em>
          </>
        )}
        .
      </p>
      {schema && <pre>{JSON.stringify(schema, null, 2)}</pre>}
    </div>
  );
}
