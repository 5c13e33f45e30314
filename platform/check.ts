/** Checks one value of a request and hands it on typed; throws a `Refusal` that names the spot. */
export type Check<T> = (value: unknown, at: string) => T;

/** Ends a request with an error status and `{code, status, message}`. */
export class Refusal extends Error {
  readonly status: number;
  /** The backend's error code where the app knows one, else the HTTP status. */
  readonly code: number;

  constructor(status: number, reason: string, code = status) {
    super(reason);
    this.status = status;
    this.code = code;
  }
}

export function check<T>(expected: string, accepts: (value: unknown) => boolean): Check<T> {
  return (value, at) => {
    if (!accepts(value)) {
      throw new Refusal(400, `${at} should be ${expected}, got ${JSON.stringify(value)}`);
    }
    return value as T;
  };
}

export const nothing = check<undefined>('empty', (value) => value === undefined);
export const text = check<string>('a text', (value) => typeof value === 'string');
export const filled = check<string>(
  'a text with something in it',
  (value) => typeof value === 'string' && value !== '',
);
export const yesOrNo = check<boolean>('true or false', (value) => typeof value === 'boolean');
export const integer = check<number>('a whole number', Number.isSafeInteger);
export const number = check<number>('a number', Number.isFinite);

export function between(from: number, to: number): Check<number> {
  return check(
    `a whole number from ${from} to ${to}`,
    (value) => Number.isInteger(value) && from <= (value as number) && (value as number) <= to,
  );
}

export function oneOf<const T>(...values: T[]): Check<T> {
  return check(`one of ${values.join(', ')}`, (value) => values.includes(value as T));
}

export function optional<T>(inner: Check<T>): Check<T | undefined> {
  return (value, at) => (value === undefined ? undefined : inner(value, at));
}

export function listOf<T>(inner: Check<T>): Check<T[]> {
  return (value, at) => {
    if (!Array.isArray(value)) {
      throw new Refusal(400, `${at} should be a list`);
    }
    return value.map((entry, index) => inner(entry, `${at}[${index}]`));
  };
}

export const anyRecord: Check<Record<string, unknown>> = (value, at) => {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) {
    throw new Refusal(400, `${at} should be a record`);
  }
  return value as Record<string, unknown>;
};

/** Members that the shape does not name are refused too: most often they are misspelt. */
export function record<S extends Record<string, Check<unknown>>>(
  shape: S,
): Check<{ [K in keyof S]: ReturnType<S[K]> }> {
  return (value, at) => {
    const found = anyRecord(value, at);
    const stranger = Object.keys(found).find((name) => !Object.hasOwn(shape, name));
    if (stranger !== undefined) {
      throw new Refusal(400, `${at} has an unknown member ${stranger}`);
    }
    const checked = Object.entries(shape)
      .map(([name, inner]) => [name, inner(found[name], `${at}.${name}`)])
      .filter(([, value]) => value !== undefined);
    return Object.fromEntries(checked) as { [K in keyof S]: ReturnType<S[K]> };
  };
}
