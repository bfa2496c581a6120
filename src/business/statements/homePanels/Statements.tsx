import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { InLine, More } from '@/home/panels';

/** The way to the statement of account, which is made when it is asked for. */
export default function Statements() {
  const title = trStr('对账单', 'Statement of account');
  return (
    <Section
      title={
        <InLine name={title}>{trStr('截至今日的本金、利息和逾期费', 'Principal, interest and late charges')}</InLine>
      }
      extra={<More path="/Collection/statements" of={title} />}
    />
  );
}
