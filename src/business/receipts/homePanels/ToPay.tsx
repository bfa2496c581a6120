/*
 * Joins two answers into one panel for the signed-in user: the sums of the month and the rows of
 * what is due. The sums decide whether the panel counts as empty, and the rows decide whether the
 * open amount is marked late, which takes one row with more than 0 overdue days. A late charge
 * shows only when there is one, and the rows stand below the figures when there are any.
 */
import { navigate } from '@/core/routing/navigation';
import { signedInUser } from '@/core/user';
import { type DueRow, type Few, FewRows, Figures, getRepaymentCondition, homeAnswer, Panel } from '@/home/panels';
import { DUE } from '../view/dueRows';

const PAGE = '/Collection/statementSum';

/** The contract gets the room that the customer's name has for the staff. */
const OWN = DUE.columns.map((column, at) => (at ? column : { ...column, width: undefined }));

/** What a business partner owes, and until when. */
export default function ToPay() {
  return (
    <Panel
      title={['本月还款', 'To pay this month']}
      more={PAGE}
      ask={async () => {
        // Both are asked at the same time, and a rejection of either fails the whole panel.
        const [condition, dues] = await Promise.all([
          getRepaymentCondition(signedInUser().currentUser?.id ?? ''),
          homeAnswer<Few<DueRow>>('dues'),
        ]);
        return { condition, dues };
      }}
      isEmpty={({ condition }) => !condition}
      nothing={['您的账户没有关联客户', 'Your account belongs to no customer']}
    >
      {({ condition, dues }) => (
        <>
          <Figures
            figures={[
              { text: ['应还金额', 'Due'], amount: condition?.totalDuePay },
              { text: ['已还金额', 'Paid'], amount: condition?.totalBackPay },
              {
                text: ['未还金额', 'Still to pay'],
                amount: condition?.totalNoPay,
                isLate: dues.rows.some(({ overdueDays }) => overdueDays > 0),
              },
              ...(condition?.lateCharges
                ? [{ text: ['逾期费', 'Late charge'] as const, amount: condition.lateCharges, isLate: true }]
                : []),
            ]}
          />
          {dues.rows.length > 0 && (
            <FewRows rows={dues.rows} {...DUE} columns={OWN} line={[1, 2]} open={() => navigate(PAGE)} />
          )}
        </>
      )}
    </Panel>
  );
}
