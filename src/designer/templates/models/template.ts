/** The contract template that is worked on, with its versions. */
import { message } from '@/core/notices';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { trSaveSuccess } from '@/core/utilsI18n';
import {
  type ContractTemplate,
  getTemplate,
  getTemplateCommits,
  type TemplateCommit,
  updateTemplate,
} from '../ContractTemplateService';

/**
 * Both are missing until they have been read or set by a reducer.
 */
interface State {
  template?: ContractTemplate;
  commits?: readonly TemplateCommit[];
}

interface Wanted {
  id: string;
  callback?: (template: ContractTemplate) => unknown;
}

const template = serviceModel(
  'template',
  {} as State,
  ({ ask, done }) => {
    // Held in a constant, as the next two are, because updateTemplate below calls it again after a
    // write.
    const read = ask(({ id }: Wanted) => getTemplate(id), { keep: 'template' });
    const readCommits = ask((id: string) => getTemplateCommits(id), { keep: 'commits' });
    // Has no message of its own; updateTemplate shows one when the readings are through.
    const write = done(({ id, templateRequest }: { id: string; templateRequest: Pick<ContractTemplate, 'content'> }) =>
      updateTemplate(id, templateRequest),
    );
    return {
      getTemplate: read,
      getTemplateCommits: readCommits,
      async updateTemplate(change: Parameters<typeof write>[0]) {
        // A falsy answer ends the update here, with no new reading and no message of success.
        if (!(await write(change))) return;
        // Reads the template and then its versions, one after the other, so that both reflect the
        // write before the message appears.
        await read({ id: change.id });
        await readCommits(change.id);
        message.success(trSaveSuccess());
      },
    };
  },
  {
    // The payload is the template itself, not an object that holds it; the versions stay as they
    // are.
    updateState: (state: State, payload: ContractTemplate) => ({ ...state, template: payload }),
    updateCommits: (state: State, payload: readonly TemplateCommit[]) => ({ ...state, commits: payload }),
  },
);

declare module '@/core/store' {
  interface Models {
    template: ShapeOf<typeof template>;
  }
}
export default template;
