import { type ComponentType, useState } from 'react';
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import type { RecordRoute } from './contract';
import { RecordPage } from './RecordPage';

/** The screen of a record with tabs that is only settings. */
function RecordScreen({ row, location }: ScreenProps & { row: RecordRoute }) {
  const { relation, service, tabs, refData, values, isClosed } = row;
  const { id, readonlyPage } = location.query;
  const place = useRecordPlace(location, id);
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

export const recordScreenOf =
  (row: RecordRoute): ComponentType<ScreenProps> =>
  (props) => <RecordScreen row={row} {...props} />;
