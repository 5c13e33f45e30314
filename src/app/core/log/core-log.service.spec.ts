/*
 * Checks how a log line is built, which levels get through, and how lines reach a file on a
 * simulated phone. A subscriber collects error lines in `lines`, so the expectations read what the
 * service sends out, not what the console gets. The log level sits in a config object shared by
 * the tests, so it goes back to 0 after each one.
 */
import { TestBed } from '@angular/core/testing';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { playSimulatedPhone } from '../../../testing/simulated-phone';
import { ClientInfo } from '../environment/client-info';
import { SafeFileSystem } from '../files/safe-file-system';
import { CoreLogService } from './core-log.service';

describe('CoreLogService', () => {
  let log: CoreLogService;
  let lines: string[];

  beforeEach(() => {
    vi.spyOn(console, 'error').mockReturnValue();
    log = TestBed.inject(CoreLogService);
    lines = [];
    log.errorLogReceived.subscribe((line) => lines.push(line));
  });

  afterEach(() => {
    AppEnvironmentConfig.log.level = 0;
    vi.restoreAllMocks();
  });

  const loop: Record<string, unknown> = {};
  loop['self'] = loop;

  // The third item is only the start of what follows the text, since stacks and engine messages
  // run on. In the last row JSON fails on the loop, so the first detail's stack is written
  // instead.
  it.each([
    ['without details', [], '\r\n'],
    ['with a text and a number', ['a', 5], ' Details: ["a",5]\r\n'],
    [
      'without secrets, however deep they lie',
      [{ headers: { Authorization: 'Bearer 1' }, body: { old_password: 'x', fcm_token: 'y' } }],
      ' Details: [{"headers":{"Authorization":"***"},"body":{"old_password":"***","fcm_token":"***"}}]',
    ],
    [
      'with an error',
      [{ cause: new Error('disk full') }],
      ' Details: [{"cause":{"stack":"Error: disk full',
    ],
    ['with a loop', [loop], ' Details serialize error: Converting circular structure'],
    ['with an error and a loop', [new Error('first'), loop], ' Details: Error: first\n    at '],
  ])('writes a line %s', (_, details, end) => {
    log.error('Class.method', 'text', ...details);
    expect(lines).toHaveLength(1);
    const [time, rest] = lines[0].split('>[Class.method]: text');
    expect(time).toMatch(/^\d\d\.\d\d\.\d\d \d\d:\d\d:\d\d\.\d{3}$/);
    expect(rest.slice(0, end.length)).toBe(end);
    expect(rest.endsWith('\r\n')).toBe(true);
  });

  it('writes only what the build asks for', () => {
    const info = vi.spyOn(console, 'log').mockReturnValue();
    log.info('Class.method', 'not written');
    // Info is level 1: at 0 the line was dropped, at 1 it passes.
    AppEnvironmentConfig.log.level = 1;
    log.info('Class.method', 'written');
    expect(info).toHaveBeenCalledOnce();
  });

  it('keeps its lines in files on a phone', async () => {
    playSimulatedPhone();
    const files = TestBed.inject(SafeFileSystem);
    log.error('Class.method', 'before the file is open');
    log.setSafeFileSystem(files, new ClientInfo());
    // The file is created in the background; 'one' reaches it only if the entry is set once this
    // listing ends.
    await files.getAllFiles(2, 'log');
    log.error('Class.method', 'one');
    log.error('Class.method', 'two');
    // The subscriber got three lines, but the first came before the file, so slice(1) leaves 'one'
    // and 'two'.
    expect(await log.readError()).toBe(lines.slice(1).join(''));
    log.clear();
    expect(await log.readError()).toBe('');
    expect(() => log.setSafeFileSystem(files, new ClientInfo())).toThrow(
      'SafeFileSystem is already set.',
    );
  });
});
