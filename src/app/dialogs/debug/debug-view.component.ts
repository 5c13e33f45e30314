/*
 * Shows one of three text pages: error log, debug log or device information. Opening a page takes
 * a new number from a shared counter, and each asynchronous answer compares its number before it
 * writes to the title or body signals. The error log opens first.
 */
import { Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';

const newLine = '\r\n';
/**
 * Takes the place of a log that could not be read.
 */
const onlyOnPhones = 'error only on mobile, for browser watch console';

/** The log files, the device and its push token, for developers. */
@Component({
  selector: 'app-debugview',
  imports: [RouterLink],
  templateUrl: './debug-view.component.html',
  styleUrl: './debug-view.component.scss',
})
export class DebugViewComponent {
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;
  /** Counts the pages opened: an answer for an earlier one is dropped. */
  private page = 0;

  protected readonly pageTitle = signal('');
  protected readonly pageBody = signal('');

  constructor() {
    void this.ShowErrorLog();
  }

  protected ShowErrorLog(): Promise<void> {
    return this.showLog('ErrorLog', this.log.readError());
  }

  protected ShowDebugLog(): Promise<void> {
    return this.showLog('DebugLog', this.log.readDebug());
  }

  protected ShowInfoLog(): void {
    const page = ++this.page;
    // Takes a function instead of a text, so that each answer builds on the body as it is by then.
    // If this page has number 2 and the visitor opens number 3, late answers for 2 no longer
    // match.
    const write = (change: (body: string) => string) => {
      if (page === this.page) {
        this.pageBody.update(change);
      }
    };
    const { client, firebaseCloudMessaging } = this.environment;
    // May be missing, in which case the device lines stay empty after the colon.
    const device = window.deviceBridge?.device;
    this.pageTitle.set('InfoLog');
    this.pageBody.set(
      [
        'Device Info:',
        `envClient.model: ${client.model}`,
        `envClient.manufacturer: ${client.manufacturer}`,
        `envClient.type: ${client.type}`,
        `device.uuid: ${device?.uuid ?? ''}`,
        `device.platform: ${device?.platform ?? ''}`,
        `device.serial: ${device?.serial ?? ''}`,
        `device.version: ${device?.version ?? ''}`,
        '',
        ' Ende Log',
      ].join(newLine),
    );
    // This read and the token request run side by side, so their sections appear in the order in
    // which they arrive.
    this.log.readInfo().then(
      (text) => write((body) => [body, 'Log Info:', text].join(newLine)),
      () => write(() => onlyOnPhones),
    );
    firebaseCloudMessaging.getToken().then(
      (token) =>
        write((body) => [body, '', 'fcmPlugin Token:', token, ' Ende fcmPlugin'].join(newLine)),
      () => write(() => ['error fcmPlugin', ' Ende fcmPlugin'].join(newLine)),
    );
  }

  protected CleanupLog(): void {
    this.log.clear();
  }

  /**
   * Takes its number before waiting. Title and body are set together afterwards, so the previous
   * page stays visible until the log has been read.
   */
  private async showLog(title: string, log: Promise<string>): Promise<void> {
    const page = ++this.page;
    const text = await log.catch(() => onlyOnPhones);
    if (page === this.page) {
      this.pageTitle.set(title);
      this.pageBody.set(text);
    }
  }
}
