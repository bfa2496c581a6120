/** The form of a collateral follows its way of security, and for things mortgaged or pledged their type. */
import { useCallback, useRef, useState } from 'react';
import { demandItems } from '@/admin/params';
import { demandTemplate } from '@/admin/templates';
import type { TemplateRecord } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import type { FormPageHandle } from '@/engine/contract';
import { loadWidgets } from '@/engine/registry';
import { tellWhy } from '@/engine/telling';
import type { SysDocumentProps } from '@/forms/document/types';
import { COLLATERAL, type Collateral } from './records';

const WAYS = 'CollateralWay';
const TYPES = 'CollateralType';

/** The items name the template in which collateral of their kind is edited, as their description. */
export async function formOf({ collateralWay, collateralType }: Collateral): Promise<string | undefined> {
  const [codes, code] = collateralType ? [TYPES, collateralType] : [WAYS, collateralWay];
  if (!code) return undefined;
  const form = (await demandItems(codes)).find(({ name }) => name === code)?.description;
  if (!form) console.error('担保方式参数字典中找不到模板名', codes, code);
  return form || undefined;
}

/**
 * Settings of a form page that changes its fields with way and type. What was typed stays, also in fields that the next
 * template has no place for.
 */
export function useSwitchedForm(): Pick<SysDocumentProps, 'wrapSchema' | 'onFormChange'> {
  const [shown, setShown] = useState<TemplateRecord>();
  const newest = useRef(0);

  const switchTo = async (collateral: Collateral) => {
    newest.current += 1;
    const turn = newest.current;
    const code = await formOf(collateral);
    if (!code) return;
    const template = await demandTemplate(code, COLLATERAL.serviceName);
    await loadWidgets(template.content.schema);
    if (turn === newest.current) setShown(template);
  };

  return {
    wrapSchema: useCallback((template: TemplateRecord) => shown ?? template, [shown]),
    onFormChange(before: FormValues, changed: FormValues, page: FormPageHandle) {
      const [was, now] = [before as Collateral, { ...before, ...changed } as Collateral];
      const isOtherWay = now.collateralWay !== was.collateralWay;
      // The types of one way are none of the other.
      if (isOtherWay && now.collateralType) page.formChangeHandler({ collateralType: '' });
      else if (isOtherWay || now.collateralType !== was.collateralType) void switchTo(now).catch(tellWhy);
    },
  };
}
