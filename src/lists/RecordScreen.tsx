/*
 * Turns a route's settings into the screen for one record: a form with tabs through RecordPage, or
 * a single form with a button back. Both screens take the record's id from the address and report
 * a newly stored id to the place, which also supplies the key that separates one record's form
 * from the next.
 */
import { type ComponentType, useState } from 'react';
import { Page } from '@/components/Page';
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import { SysDocument } from '@/forms/SysDocument';
import type { RecordRoute, SingleRecord, TabbedRecord } from './contract';
import { RecordPage } from './RecordPage';

/** The screen of a record with tabs that is only settings. */
function TabbedScreen({ row, location }: ScreenProps & { row: TabbedRecord }) {
  const { relation, service, tabs, refData, values, isClosed } = row;
  const { id, readonlyPage } = location.query;
  const place = useRecordPlace(location, id);
  // Closedness depends on the record's values, so this starts false and is set once the form hands
  // over its data; it then makes form and tabs read-only, whatever the address says.
  const [isOver, setOver] = useState(false);
  return (
    <RecordPage
      relation={relation}
      service={service}
      id={id}
      place={place}
      readonly={isOver || readonlyPage === 'true'}
      tabs={tabs}
      refData={refData}
      appendData={values}
      form={isClosed && { onDataInit: ({ content }) => setOver(isClosed(content.formData)) }}
    />
  );
}

function SingleScreen({ row, location }: ScreenProps & { row: SingleRecord }) {
  const { form: code, service, back } = row;
  // Only the exact text "true" locks the form; "readonlyPage=1" leaves it editable.
  const { id, readonlyPage } = location.query;
  const place = useRecordPlace(location, id);
  return (
    <SysDocument
      key={place.key}
      id={id}
      code={code}
      serviceName={service}
      readonlyPage={readonlyPage === 'true'}
      onDataCreate={(stored) => place.onStored(stored.id)}
      frame={({ head, form }) => (
        <Page {...head} actions={[{ text: trStr('返回', 'Back'), onClick: () => leaveFor(back) }]}>
          {form}
        </Page>
      )}
    />
  );
}

/**
 * Each call makes a new component type, so calling this during a render would remount the screen
 * and lose its state. The mere presence of "form" decides, even if its value is undefined.
 */
export const recordScreenOf =
  (row: RecordRoute): ComponentType<ScreenProps> =>
  (props) =>
    'form' in row ? <SingleScreen row={row} {...props} /> : <TabbedScreen row={row} {...props} />;
