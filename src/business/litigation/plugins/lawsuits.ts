import { changeDocument } from '@/engine/rules/changeDocument';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { suedIn } from '../application';
import { type Claim, lawsuitAgainst, lawsuitFor, partiesOf, receivablesOf } from '../claims';
import { stageOf } from '../stages';

export const afterQuery: Rules['afterQuery'] = {
  legalTrackStage({ response }) {
    for (const row of response) row.legalTrack = stageOf(row);
    return response;
  },
};

export const linkCalc: Rules['linkCalc'] = {
  /** A debtor is sued on all agreements on which rents are late; who has sold or guarantees them is a party, too. */
  claimsAgainstDebtor(call) {
    return changeDocument(call, 'claimsAgainstDebtor', 0, async ({ custId }) => {
      const lawsuit = await lawsuitAgainst(String(custId ?? ''));
      const [accuseds, contractInfo] = await Promise.all([partiesOf(lawsuit), receivablesOf(lawsuit)]);
      return { ...lawsuit, accuseds, contractInfo };
    });
  },

  /** In the list of agreements: those that are sued on say who else is a party. */
  partiesOfClaims: ({ changedValue }) => Object.values(lawsuitFor(suedIn<Claim>(changedValue))),
};

export const titles: RuleTitles = {
  afterQuery: { legalTrackStage: ['诉讼阶段', 'Stage of a lawsuit'] },
  linkCalc: {
    claimsAgainstDebtor: ['债务人的逾期协议', 'Agreements on which a debtor is late'],
    partiesOfClaims: ['起诉合同的当事人', 'Parties of the agreements that are sued on'],
  },
};
