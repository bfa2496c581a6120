/** Forms about a user's account can reset how that user signs in. */
import { trStr } from '@/core/utilsI18n';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { sentenceOf } from '@/engine/telling';

export const beforeSave: Rules['beforeSave'] = {
  /** The document is saved whatever becomes of the reset. */
  async resetPassword({ params, state }, { ask, message, post, userName }) {
    const { userId, loginWay } = state.currentFormData;
    // The comparison is with the text '1'; a number 1 would skip the question.
    if (loginWay !== '1' || !userId) return true;
    const id = String(userId);
    // A user without a name is shown by id, so the question still says whose password is meant.
    const name = (await userName(id)) || id;
    // The focus starts on the cancel button, so pressing Enter at once does not reset anything.
    const isWanted = await ask({
      title: trStr('重置登录密码', 'Reset the password'),
      content: trStr(`是否重置“${name}”的登录密码？`, `Is the password of "${name}" to be reset?`),
      okText: trStr('重置', 'Reset'),
      okButtonProps: { danger: true },
      cancelText: trStr('不重置', 'Leave it'),
      autoFocusButton: 'cancel',
    });
    if (!isWanted) return true;
    try {
      // Encoding keeps an id with a slash or a question mark within one part of the path. The
      // rule's params are sent as they stand.
      await post(`/api/contract/loginReset/${encodeURIComponent(id)}`, params);
    } catch (error) {
      // A failed reset is only told; the catch keeps it from stopping the save.
      message.error(sentenceOf(trStr('登录密码重置失败!', 'The password could not be reset!'), error));
    }
    return true;
  },
};

export const settings: RuleSettings = {
  beforeSave: { resetPassword: { params: { kind: 'json', label: ['重置参数', 'What the reset is sent'] } } },
};

export const titles: RuleTitles = {
  beforeSave: {
    resetPassword: ['重置用户密码', 'Resets how the user signs in'],
  },
};
