/** Members that stored schemas call by name. A name that two files claim is an error at start. */
export class NameTable<T> {
  private readonly members = new Map<string, { member: T; from: string }>();
  private readonly aliases = new Map<string, string>();

  constructor(private readonly kind: string) {}

  add(name: string, member: T, from: string): void {
    const known = this.members.get(name);
    if (known && known.member !== member) {
      throw new Error(`the ${this.kind} "${name}" is defined in ${known.from} and in ${from}`);
    }
    this.members.set(name, { member, from });
  }

  /** An old name; it may lead to another alias. A member of the same name wins. */
  addAlias(name: string, target: string): void {
    const known = this.aliases.get(name);
    if (known && known !== target) throw new Error(`the ${this.kind} alias "${name}" means "${known}" and "${target}"`);
    this.aliases.set(name, target);
  }

  get(name: string): T | undefined {
    const tried = new Set<string>();
    for (let next: string | undefined = name; next !== undefined && !tried.has(next); next = this.aliases.get(next)) {
      const found = this.members.get(next);
      if (found) return found.member;
      tried.add(next);
    }
    return undefined;
  }
}
