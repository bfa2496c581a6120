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
    return this.members.get(this.presentName(name) ?? '')?.member;
  }

  /** All names; an alias comes with the present name of its member. */
  *entries(): Generator<[name: string, member: T, aliasOf?: string]> {
    for (const [name, { member }] of this.members) yield [name, member];
    for (const name of this.aliases.keys()) {
      const present = this.presentName(name);
      const found = this.members.get(present ?? '');
      if (found && present !== name) yield [name, found.member, present];
    }
  }

  private presentName(name: string): string | undefined {
    const tried = new Set<string>();
    for (let next: string | undefined = name; next !== undefined && !tried.has(next); next = this.aliases.get(next)) {
      if (this.members.has(next)) return next;
      tried.add(next);
    }
    return undefined;
  }
}
