/** Template packages, and the contract packages that are made from them. */
import { message } from '@/core/notices';
import { madeFrom, type RequestOptions, strictRequest } from '@/core/request';
import { dispatch } from '@/core/store';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { type ContractPackage, inOrder, type TemplateConfig, type TemplatePackage } from '../packages';
import './contractList';

const TEMPLATES = '/api/templatePackages';
const CONTRACTS = '/api/contractPackages';
/**
 * The id is encoded, so that a slash or a question mark in it can't change the path.
 */
const at = (path: string, id: string) => `${path}/${encodeURIComponent(id)}`;
const ask = <T>(path: string, options?: RequestOptions) => strictRequest<T>(path, options);

interface State {
  list: readonly ContractPackage[];
  templatePackages: readonly TemplatePackage[];
}

/**
 * `T` is as much of a template as the change needs: id and name to add one, the whole entry to
 * replace one, the `templateId` to remove one.
 */
interface InPackage<T> {
  templatePackageId: string;
  template: T;
}

const contractPackage = serviceModel('contractPackage', { list: [], templatePackages: [] } as State, ({ strict }) => {
  // Serves `apiGetOne` and is the first step of each change to the templates of a package.
  const readOne = (id: string) => ask<TemplatePackage>(at(TEMPLATES, id));
  /** Changes the templates of a package; nothing is written when they stay as they are. */
  const changing =
    <T>(change: (configs: readonly TemplateConfig[], template: T) => readonly TemplateConfig[]) =>
    async ({ templatePackageId, template }: InPackage<T>): Promise<TemplatePackage> => {
      // The change starts from what the server holds now, not from a copy on the screen that may
      // be older.
      const stored = await readOne(templatePackageId);
      // A package without the field counts as one with no templates.
      const before = stored.templateConfigs ?? [];
      const templateConfigs = change(before, template);
      // Compared by identity, not by content: a change says that there is nothing to do by
      // returning the very array that it was given. With template `a` in the package, adding `a`
      // again returns `configs` itself and ends here; adding `b` makes a new array of two, which
      // is written.
      if (templateConfigs === before) return stored;
      const path = `${at(TEMPLATES, templatePackageId)}/configs`;
      // The list is sent as a whole, not just the entry that changed. `madeFrom` gets the package
      // as it was read above, the one that the new list was worked out from.
      return ask<TemplatePackage>(path, { method: 'PUT', body: { templateConfigs }, ...madeFrom(stored) });
    };
  return {
    apiGetAll: strict(() => ask<readonly ContractPackage[]>(CONTRACTS), { keep: 'list' }),
    apiGetContractPackage: strict(({ contractPackageId }: Pick<ContractPackage, 'contractPackageId'>) =>
      ask<ContractPackage>(at(CONTRACTS, contractPackageId)),
    ),
    /** Draws up a contract for each template of the package. */
    async apiAddContractPack({ template, name, once }: { template: TemplatePackage; name: string; once?: object }) {
      const { templatePackageId } = template;
      // The package has to come first, as each contract is drawn up with its `contractPackageId`.
      // If this call fails, the error goes to the caller and no contract is made.
      const made = await ask<ContractPackage>(CONTRACTS, { method: 'POST', body: { templatePackageId, name }, once });
      const { contractPackageId } = made;
      const missing: string[] = [];
      // One after the other, so that the contracts are made in the display order of their
      // templates.
      for (const { templateId, templateName } of inOrder(template)) {
        const drawn = { templateId, name: templateName, contractPackageId };
        // A failure is noted by name and doesn't stop the loop. With templates A, B and C, of
        // which B fails, `missing` is `['B']`, and A and C are drawn up all the same.
        await dispatch({ type: 'contractList/createContract', ...drawn }).catch(() => missing.push(templateName));
      }
      // The others are there: who has made the package goes on with them.
      if (!missing.length) message.success(trStr('保存成功!', 'Saved'));
      else {
        const names = missing.join(nameSeparator());
        message.error(trStr(`以下合同未能生成：${names}`, `These contracts could not be drawn up: ${names}`));
      }
      // Returned with contracts missing, too: the user hears of those from the message, while the
      // caller gets no sign of them.
      return contractPackageId;
    },
    apiDelete: strict(
      ({ contractPackageId }: Pick<ContractPackage, 'contractPackageId'>) =>
        ask<object>(at(CONTRACTS, contractPackageId), { method: 'DELETE' }),
      { say: ['删除成功', 'Deleted'] },
    ),

    apiGetTemplatePackages: strict(() => ask<readonly TemplatePackage[]>(TEMPLATES), { keep: 'templatePackages' }),
    apiGetOne: strict(({ templatePackageId }: Pick<TemplatePackage, 'templatePackageId'>) =>
      readOne(templatePackageId),
    ),
    apiAdd: strict(
      ({ obj, once }: { obj: Pick<TemplatePackage, 'name'>; once?: object }) =>
        ask<TemplatePackage>(TEMPLATES, { method: 'POST', body: obj, once }),
      { say: ['保存成功!', 'Saved'] },
    ),
    apiUpdate: strict(
      ({ obj }: { obj: TemplatePackage }) =>
        ask<TemplatePackage>(at(TEMPLATES, obj.templatePackageId), { method: 'PUT', body: obj, ...madeFrom(obj) }),
      { say: ['修改成功', 'Changed'] },
    ),
    apiRemove: strict(
      ({ templatePackageId }: Pick<TemplatePackage, 'templatePackageId'>) =>
        ask<object>(at(TEMPLATES, templatePackageId), { method: 'DELETE' }),
      { say: ['删除成功', 'Deleted'] },
    ),
    apiAddTemplate: strict(
      changing<{ id: string; name: string }>((configs, { id, name }) =>
        configs.some(({ templateId }) => templateId === id)
          ? configs
          : [...configs, { templateId: id, templateName: name, displayOrder: 1, notNull: false }],
      ),
    ),
    apiUpdatePackageTemplate: strict(
      changing<TemplateConfig>((configs, changed) =>
        configs.map((config) => (config.templateId === changed.templateId ? changed : config)),
      ),
    ),
    apiDeletePackageTemplate: strict(
      changing<Pick<TemplateConfig, 'templateId'>>((configs, { templateId }) =>
        configs.filter((config) => config.templateId !== templateId),
      ),
    ),
  };
});

/**
 * The type is derived from the model above, so that a changed effect shows in the typed `dispatch`
 * without a second declaration.
 */
declare module '@/core/store' {
  interface Models {
    contractPackage: ShapeOf<typeof contractPackage>;
  }
}
export default contractPackage;
