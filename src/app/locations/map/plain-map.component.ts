import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { LocationViewModel } from '../data/location-view-models';
import { MapInfoComponent } from './map-info.component';
import { mapPin, positionPin, type CurrentPosition } from './map-pin';

interface Point {
  x: number;
  y: number;
}

/** Markers that would cover each other share one. */
interface Marker extends Point {
  locations: LocationViewModel[];
}

/** The world's width in pixels; it doubles with each step of the zoom. */
const worldAt = (zoom: number) => 256 * 2 ** zoom;
const largest = worldAt(16);
const markerSize = 40;
/** Between the outermost markers and the edge. */
const margin = 80;

/** Where a position lies on the world, from 0 to 1 in both directions. */
export function project({ latitude, longitude }: { latitude: number; longitude: number }): Point {
  const angle = Math.PI / 4 + (latitude * Math.PI) / 360;
  return { x: (longitude + 180) / 360, y: 0.5 - Math.log(Math.tan(angle)) / (2 * Math.PI) };
}

function distance(one: PointerEvent, other: PointerEvent): number {
  return Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY);
}

/** The locations as they lie to each other, where there is no maps service or it does not load. */
@Component({
  selector: 'qd-plainmap',
  imports: [MapInfoComponent],
  templateUrl: './plain-map.component.html',
  styleUrl: './plain-map.component.scss',
})
export class PlainMapComponent {
  private readonly panel = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly locationData = input.required<LocationViewModel[]>();
  readonly positions = input<CurrentPosition[]>([]);
  readonly fitBounds = input(true);

  private readonly center = signal<Point>({ x: 0.5, y: 0.5 });
  private readonly scale = signal(worldAt(0));
  protected readonly pin = mapPin();
  protected readonly positionPin = positionPin();
  protected readonly opened = linkedSignal<LocationViewModel[], LocationViewModel | undefined>({
    source: this.locationData,
    computation: (locations, former) => locations.find((location) => location === former?.value),
  });
  /** The last event of each pointer that touches the map. */
  protected readonly fingers = new Map<number, PointerEvent>();

  /** In pixels from the middle of the panel. */
  protected readonly markers = computed(() => {
    const reach = this.scale() < largest ? markerSize : 0;
    const markers: Marker[] = [];
    for (const location of this.locationData()) {
      const { x, y } = this.placeOf(location);
      const near = markers.find((marker) => Math.hypot(marker.x - x, marker.y - y) < reach);
      if (near) {
        near.locations.push(location);
      } else {
        markers.push({ x, y, locations: [location] });
      }
    }
    return markers;
  });

  /** Streets that move and grow with the map. */
  protected readonly ground = computed(() => {
    const scale = this.scale();
    const { x, y } = this.center();
    const size = 360 * 2 ** (Math.log2(scale) % 1);
    return { size, x: -(x * scale) % size, y: -(y * scale) % size };
  });

  constructor() {
    afterRenderEffect(() => {
      const locations = [...this.locationData(), ...this.positions()];
      if (locations.length && this.fitBounds()) {
        untracked(() => this.fit(locations));
      }
    });
  }

  protected placeOf(entry: LocationViewModel | CurrentPosition): Point {
    const { x, y } = project(entry);
    return { x: (x - this.center().x) * this.scale(), y: (y - this.center().y) * this.scale() };
  }

  protected open({ locations }: Marker): void {
    if (locations.length > 1) {
      this.fit(locations);
    } else {
      // The marker is placed above the middle, since its info box opens below it.
      const { x, y } = project(locations[0]);
      this.center.set({ x, y: y + this.panel.clientHeight / 6 / this.scale() });
      this.opened.set(locations[0]);
    }
  }

  protected namesOf({ locations }: Marker): string {
    return locations.map(({ label }) => label).join(', ');
  }

  protected zoom(factor: number): void {
    this.scale.update((scale) => Math.min(Math.max(scale * factor, worldAt(2)), largest));
  }

  protected hold(event: PointerEvent): void {
    (event.target as Element).setPointerCapture(event.pointerId);
    this.fingers.set(event.pointerId, event);
    this.opened.set(undefined);
  }

  /** One finger moves the map, two change its size. */
  protected move(event: PointerEvent): void {
    const former = this.fingers.get(event.pointerId);
    if (!former) {
      return;
    }
    this.fingers.set(event.pointerId, event);
    const other = [...this.fingers.values()].find((finger) => finger !== event);
    if (other) {
      this.zoom(distance(event, other) / distance(former, other));
    } else {
      const scale = this.scale();
      this.center.update(({ x, y }) => ({
        x: x - (event.clientX - former.clientX) / scale,
        y: y - (event.clientY - former.clientY) / scale,
      }));
    }
  }

  private fit(locations: (LocationViewModel | CurrentPosition)[]): void {
    const points = locations.map(project);
    const range = (values: number[]) => [Math.min(...values), Math.max(...values)];
    const [left, right] = range(points.map(({ x }) => x));
    const [top, bottom] = range(points.map(({ y }) => y));
    const { clientWidth, clientHeight } = this.panel;
    this.center.set({ x: (left + right) / 2, y: (top + bottom) / 2 });
    this.scale.set(
      Math.min(
        (clientWidth - 2 * margin) / (right - left),
        (clientHeight - 2 * margin) / (bottom - top),
        largest,
      ),
    );
  }
}
