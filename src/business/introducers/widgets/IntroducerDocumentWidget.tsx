import { trStr } from '@/core/utilsI18n';
import { widget } from '@/engine/frame';
import { RedStarText } from '@/forms/widgets/markers';
import { paramText, plainParamText } from '@/forms/widgets/parts/params';

/** What can't be done without, with what is asked of it. */
const NEEDED: Readonly<Record<string, readonly [chinese: string, english: string]>> = {
  1: [
    '营业执照（三证合一）Business License is obtained and valid?',
    'Is the business licence (three in one) here and valid?',
  ],
  2: [
    '医疗器械经营许可证 SFDA selling license is obtained and valid?',
    'Is the licence to sell medical devices here and valid?',
  ],
  5: ['法人身份证', 'Identity card of the legal representative'],
};

/** A document that introducers hand in; its code is an item of the parameter type. */
export const IntroducerDocumentWidget = widget<string>({
  title: ['介绍人资料名称', 'Document of an introducer'],
  settings: { paramCode: { kind: 'paramType', label: ['参数类型', 'Parameter type'] } },
  draw: () => null,
  isText: () => true,
  asText(code, props) {
    const needed = NEEDED[code ?? ''];
    if (!needed) return paramText(code, props);
    return <RedStarText starPosition="right">{trStr(...needed)}</RedStarText>;
  },
  plainText(code, props) {
    const needed = NEEDED[code ?? ''];
    return needed ? trStr(...needed) : plainParamText(code, props);
  },
});
