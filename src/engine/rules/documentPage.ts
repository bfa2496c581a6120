import type { FormPageHandle, RefData } from '../contract';

/**
 * The page of the document that a rule changes beyond its targets. A row of an inner list can be edited in a form of its
 * own, whose page hands the document's page on.
 */
export function documentPage({ refData }: { refData?: RefData }): FormPageHandle | undefined {
  const page = refData?._rootComponent;
  const { initData, refData: given } = (page?.props ?? {}) as { initData?: unknown; refData?: RefData };
  return (initData ? given?._rootComponent : undefined) ?? page;
}
