import {
  afterNextRender,
  Component,
  ElementRef,
  OnDestroy,
  output,
  viewChild,
} from '@angular/core';
import { CoreUtils } from '../../core/utilities/core-utils';
import { frameReader } from './frame-reader';

/** Milliseconds between two looks at the picture. */
const samplePause = 150;

/** The browser's camera, reading QR codes for as long as it is in the page. */
@Component({
  selector: 'qd-cameradecoder',
  template: `<video #video playsinline aria-hidden="true" [muted]="true"></video>`,
  styles: `
    video {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
})
export class CameraDecoderComponent implements OnDestroy {
  readonly started = output<void>();
  /** The guest has refused the camera, there is none, or it has stopped working. */
  readonly failed = output<unknown>();
  readonly scanned = output<string>();

  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private stream?: MediaStream;
  private isRemoved = false;

  constructor() {
    afterNextRender(() => {
      this.run(this.video().nativeElement)
        .catch((error) => this.isRemoved || this.failed.emit(error))
        .finally(() => this.stopCamera());
    });
  }

  ngOnDestroy(): void {
    this.isRemoved = true;
    this.stopCamera();
  }

  private async run(video: HTMLVideoElement): Promise<void> {
    const reader = frameReader();
    // Its failure is reported once the camera has answered.
    reader.catch(() => undefined);
    this.stream = await navigator.mediaDevices.getUserMedia({
      video: { facingMode: 'environment', width: { ideal: 1280 } },
    });
    if (this.isRemoved) {
      return;
    }
    this.started.emit();
    video.srcObject = this.stream;
    await video.play();
    const read = await reader;
    while (!this.isRemoved) {
      if (!this.stream.active) {
        throw new Error('the camera has stopped');
      }
      const text = video.videoWidth > 0 && (await read(video));
      if (text && !this.isRemoved) {
        this.scanned.emit(text);
      }
      await CoreUtils.wait(samplePause);
    }
  }

  private stopCamera(): void {
    this.stream?.getTracks().forEach((track) => track.stop());
  }
}
