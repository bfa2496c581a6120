import { widget } from '@/engine/frame';
import { RadioParamWidget } from '@/forms/widgets/params';

declare module '@/admin/templates/types' {
  interface UiConfig {
    access?: string;
  }
}

const { definition } = RadioParamWidget;

/** A standard that a business has to meet, with the answers that pass it. `AdmittanceCheckWidget` asks for them. */
export const AdmittanceStandardWidget = widget<unknown>({
  ...(definition as object),
  draw: definition.draw as never,
  title: ['准入标准', 'Standard of admittance'],
  settings: {
    ...definition.settings,
    access: {
      kind: 'text',
      label: ['通过条件', 'Answers that pass'],
      hint: ['JSON 列表，如 [1]', 'A JSON list, as [1]'],
    },
  },
});
