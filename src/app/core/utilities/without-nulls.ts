type Members = Record<string, unknown>;

const cleared = new WeakMap<object, string[]>();

/**
 * What the backend may leave out it may also send as null; both mean missing. Removes every null
 * from parsed data, in place and at any depth, also from lists.
 */
export function withoutNulls<T>(value: T): T {
  if (Array.isArray(value)) {
    let kept = 0;
    for (const entry of value) {
      if (entry !== null) {
        value[kept++] = typeof entry === 'object' ? withoutNulls(entry) : entry;
      }
    }
    value.length = kept;
  } else if (typeof value === 'object') {
    const members = value as Members;
    for (const name in members) {
      const member = members[name];
      if (member === null) {
        delete members[name];
        cleared.set(members, [...(cleared.get(members) ?? []), name]);
      } else if (typeof member === 'object') {
        withoutNulls(member);
      }
    }
  }
  return value;
}

/**
 * Removes from the known record the members that came as null in the update. A missing member means
 * unchanged.
 */
export function clearAsIn(update: object, known: object): void {
  for (const name of cleared.get(update) ?? []) {
    delete (known as Members)[name];
  }
  for (const [name, member] of Object.entries(update)) {
    const held = (known as Members)[name];
    if (member && held && typeof member === 'object' && !Array.isArray(member)) {
      clearAsIn(member, held);
    }
  }
}

/** Lets `clearAsIn` treat the copy like the record that it was made from. */
export function passOnCleared(record: object, copy: object): void {
  cleared.set(copy, cleared.get(record) ?? []);
}
