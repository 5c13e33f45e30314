/** Members that hold what must never stand in a log. */
const secret = /token|password|authorization/i;

/** Errors keep their message and stack, which JSON leaves out otherwise. */
function logged(name: string, value: unknown): unknown {
  if (secret.test(name)) {
    return '***';
  }
  if (value instanceof Error) {
    const members = new Set([...Object.getOwnPropertyNames(value), 'message']);
    return Object.fromEntries([...members].map((member) => [member, Reflect.get(value, member)]));
  }
  return value;
}

/** The end of a log line: its details as JSON. */
export function detailsText(details: unknown[]): string {
  if (!details.length) {
    return '';
  }
  try {
    return ' Details: ' + JSON.stringify(details, logged);
  } catch (error) {
    const [first] = details;
    return first instanceof Error
      ? ` Details: ${first.stack}`
      : ` Details serialize error: ${(error as Error).message}`;
  }
}
