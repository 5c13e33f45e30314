import { filter, fromEvent, map, Observable, Subject } from 'rxjs';

/** One sound, played from whichever of its two files the device can play. */
export class Sound {
  private readonly player = new Audio();
  private readonly stopped = new Subject<void>();
  private readonly muted = new Subject<void>();
  private isStopped = false;

  readonly onLoad = this.on('loadeddata');
  readonly onPlay = this.on('play');
  readonly onEnd = this.on('ended');
  /** The browser also reports a pause at the end and for a stop. */
  readonly onPause = this.on('pause').pipe(filter(() => !this.player.ended && !this.isStopped));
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
    Object.assign(this.player, { autoplay, loop, volume, preload: 'auto' });
    for (const src of [fileURL + '.ogg', fileURL + '.mp3']) {
      this.player.append(Object.assign(document.createElement('source'), { src }));
    }
  }

  /** Browsers refuse it before the guest's first tap; the sound then stays silent. */
  play(): void {
    this.isStopped = false;
    this.player.play().catch(() => undefined);
  }

  pause(): void {
    this.player.pause();
  }

  stop(): void {
    this.isStopped = true;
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
