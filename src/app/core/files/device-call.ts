import { within } from '../utilities/time-limit';
import type { FileError } from './entries';

/** One call that never answers would hold up every other file and log line for good. */
const limit = 30_000;
const notFound = 1;
const aborted = 3;
const errorTexts: Record<number, string> = {
  [notFound]: 'File not found',
  2: 'Security error',
  [aborted]: 'Abort error',
  4: 'File not readable',
  5: 'Encoding error',
  6: 'Modification not allwed',
  7: 'Invalid state',
  8: 'Syntax error',
  9: 'Invalid modification',
  10: 'Storage quota exceeded',
  11: 'Type mismatch',
  12: 'Path already exists',
};

export type DeviceCall<Result> = (
  done: (result: Result) => void,
  failed: (error: FileError | string) => void,
) => void;

export function fileErrorText({ code }: FileError): string {
  return errorTexts[code] ?? `Unknown errorcode ${code}`;
}

/**
 * One call of the phone's file facility. It gives nothing when the file or directory does not exist
 * and fails with a text otherwise.
 */
export async function tryOnDevice<Result>(
  step: string,
  call: DeviceCall<Result>,
): Promise<Result | undefined> {
  try {
    return await within(limit, new Promise<Result>(call), { code: aborted });
  } catch (error) {
    if (typeof error === 'string') {
      throw error;
    }
    if ((error as FileError).code === notFound) {
      return undefined;
    }
    throw `${step}: ${fileErrorText(error as FileError)}`;
  }
}

/** Like `tryOnDevice`, but a missing file or directory is a failure. */
export async function onDevice<Result>(step: string, call: DeviceCall<Result>): Promise<Result> {
  const result = await tryOnDevice(step, call);
  if (result === undefined) {
    throw `${step}: ${errorTexts[notFound]}`;
  }
  return result;
}
