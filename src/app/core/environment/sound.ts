import { fromEvent, map, Observable, Subject } from 'rxjs';

/** One sound, played from whichever of its two files the device can play. */
export class Sound {
  private readonly player = new Audio();
  private readonly stopped = new Subject<void>();
  private readonly muted = new Subject<void>();

  readonly onLoad = this.on('canplaythrough');
  readonly onPlay = this.on('play');
  readonly onEnd = this.on('ended');
  readonly onPause = this.on('pause');
  readonly onVolume = this.on('volumechange');
  readonly onStop: Observable<void> = this.stopped;
  readonly onMute: Observable<void> = this.muted;

  /** The address has no extension. */
  constructor(
    autoplay: boolean,
    loop: boolean,
    volume: number,
    readonly fileURL: string,
  ) {
    const src = fileURL + (this.player.canPlayType('audio/ogg') ? '.ogg' : '.mp3');
    Object.assign(this.player, { autoplay, loop, volume, preload: 'auto', src });
  }

  /** Browsers refuse it before the guest's first tap; the sound then stays silent. */
  play(): void {
    this.player.play().catch(() => undefined);
  }

  pause(): void {
    this.player.pause();
  }

  stop(): void {
    this.player.pause();
    this.player.currentTime = 0;
    this.stopped.next();
  }

  /** From 0 to 1. */
  volume(level: number): void {
    this.player.volume = level;
    if (!level) {
      this.muted.next();
    }
  }

  private on(event: keyof HTMLMediaElementEventMap): Observable<void> {
    return fromEvent(this.player, event).pipe(map(() => undefined));
  }
}
