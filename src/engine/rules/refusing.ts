import type { BeforeSaveCall, PluginServices } from './pluginContract';

type Said = string | false | undefined;
type Check = (call: BeforeSaveCall, services: PluginServices) => Said | Promise<Said>;

/** Hooks that stop the save with what they say. A text refuses, also an empty one: then the schema has left it out. */
export const refusing =
  (kind: 'error' | 'warning', check: Check) =>
  async (call: BeforeSaveCall, services: PluginServices): Promise<boolean> => {
    const said = await check(call, services);
    if (typeof said !== 'string') return true;
    if (said) services.say(kind, said);
    return false;
  };
