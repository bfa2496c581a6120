import { handleShow } from '@/admin/access/checks';
import { useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { SysDocument } from '@/forms/SysDocument';

/** The terms that a manufacturer offers to its lessees. Anyone may enter a plan; changing one needs a permission. */
export default function ManufacturerPlanPage({ location }: ScreenProps) {
  const { id } = location.query;
  const place = useRecordPlace(location, id);
  return (
    <SysDocument
      key={place.key}
      code="manufacturerPlan"
      serviceName="customer"
      id={id}
      readonlyPage={Boolean(id) && !handleShow('manufacturer:plan:edit')}
      onDataCreate={({ id: stored }) => place.onStored(stored)}
      hasHead
    />
  );
}
