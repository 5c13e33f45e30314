/*
 * Keeps hidden image and video elements on the page so that the browser fetches their files before
 * a screen shows them. Whenever the service reports that its status is done, the paths are
 * gathered anew, and pictures move from a waiting list into a few image elements. Each load or
 * error event frees a place and draws in the next path. Films bypass this queue and are put on the
 * page together.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { CoreVideoDirective } from '../../core/pictures/core-video.directive';
import { InitialisationStatus } from '../service/kiosk-terminal';
import { SOTService } from '../service/sot.service';

/** So many are fetched at once, which leaves the line to what the guest is looking at. */
const lanes = 4;

/**
 * Takes pictures and films into the browser's cache, unseen: those of the products, start pages,
 * settings and present advertisements.
 */
@Component({
  selector: 'sot-preloaded-images',
  imports: [CoreImageDirective, CoreVideoDirective],
  host: { hidden: '' },
  template: `
    @for (path of images(); track path) {
      <img
        class="qd_image"
        loading="eager"
        alt=""
        [src]="path"
        (load)="next(path)"
        (error)="failed(path)"
      />
    }
    @for (path of videos(); track path) {
      <video class="qd_video" preload="auto" muted [src]="path"></video>
    }
  `,
})
export class SOTImagePreloadComponent {
  private readonly sotService = inject(SOTService);

  /** The pictures that are being fetched. */
  protected readonly images = signal<string[]>([]);
  protected readonly videos = signal<string[]>([]);
  /**
   * Paths whose fetch has begun and not failed. It outlives each round, so a new catalogue fetches
   * only pictures that are new to it.
   */
  private readonly asked = new Set<string>();
  private waiting: string[] = [];

  constructor() {
    this.sotService.evInitalisationStatusChanged
      .pipe(
        filter(() => this.sotService.initalisation_status === InitialisationStatus.done),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.collect());
  }

  protected next(arrived?: string): void {
    const loading = this.images().filter((path) => path !== arrived);
    // With one arrived and three still loading, 4 - 3 = 1 path is taken. No more than four are
    // ever loading, so the count cannot fall below zero.
    const added = this.waiting.splice(0, lanes - loading.length);
    added.forEach((path) => this.asked.add(path));
    this.images.set([...loading, ...added]);
  }

  /** The next catalogue asks for it again. */
  protected failed(path: string): void {
    this.asked.delete(path);
    this.next(path);
  }

  private collect(): void {
    const { sotService } = this;
    const pages = sotService.GetStartpages().filter((page) => page.has_media);
    const { logo_image_path, payment_image_path } = sotService.GetSettings();
    const paths = new Set([
      ...sotService.GetAdvertisments().map((advertisement) => advertisement.image_path),
      ...sotService.GetAllProducts().map((product) => product.image_path),
      ...pages.filter((page) => !page.media_is_video).map((page) => page.media_path),
      logo_image_path,
      payment_image_path,
    ]);
    // Replaces the former list, so paths that had not begun and are no longer named are dropped.
    this.waiting = [...paths].filter((path) => path && !this.asked.has(path));
    this.videos.set(pages.filter((page) => page.media_is_video).map((page) => page.media_path));
    this.next();
  }
}
