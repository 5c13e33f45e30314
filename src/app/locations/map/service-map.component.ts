/*
 * Draws locations and the guest's position as markers on a Google map, with one info window shared
 * by the location markers. A tap stores the location in the opened signal and then opens the
 * window at that marker; a tap on the map closes it. An effect moves the view whenever the entries
 * change, unless fitBounds is off.
 */
import { Component, effect, input, linkedSignal, signal } from '@angular/core';
import { GoogleMap, MapInfoWindow, MapMarker } from '@angular/google-maps';
import { LocationViewModel } from '../data/location-view-models';
import { MapInfoComponent } from './map-info.component';
import { mapPin, positionPin, type CurrentPosition } from './map-pin';

/** The locations on the map of the maps service, which has to be loaded. */
@Component({
  selector: 'qd-servicemap',
  imports: [GoogleMap, MapInfoComponent, MapInfoWindow, MapMarker],
  template: `
    <google-map
      width="100%"
      height="100%"
      [options]="options"
      (mapInitialized)="map.set($event)"
      (mapClick)="info.close()"
    >
      @for (location of locationData(); track location.tes_cus_nr) {
        <map-marker
          #marker="mapMarker"
          [title]="location.label"
          [icon]="icon"
          [position]="positionOf(location)"
          (mapClick)="opened.set(location); info.open(marker)"
        />
      }
      @for (position of positions(); track $index) {
        <map-marker [icon]="positionIcon" [position]="positionOf(position)" />
      }
      <map-info-window #info="mapInfoWindow" [options]="infoOptions">
        @if (opened(); as location) {
          <qd-mapinfo [location]="location" />
        }
      </map-info-window>
    </google-map>
  `,
})
export class ServiceMapComponent {
  readonly locationData = input.required<LocationViewModel[]>();
  readonly positions = input<CurrentPosition[]>([]);
  readonly fitBounds = input(true);

  /**
   * The zoom limit also keeps the view from going closer than 16 when the bounds hold a single
   * point.
   */
  protected readonly options: google.maps.MapOptions = {
    maxZoom: 16,
    zoomControl: true,
    streetViewControl: false,
  };
  protected readonly infoOptions: google.maps.InfoWindowOptions = {
    maxWidth: 400,
    headerDisabled: true,
  };
  /**
   * Built during construction, so google.maps must exist before this component is created. The
   * size keeps the drawing's proportions: 60 by 96 becomes 30 by 48.
   */
  protected readonly icon: google.maps.Icon = {
    url: mapPin(),
    scaledSize: new google.maps.Size(30, 48),
  };
  /**
   * Takes over the size from the icon above, so it has to be declared after it.
   */
  protected readonly positionIcon = { ...this.icon, url: positionPin() };
  protected readonly map = signal<google.maps.Map | undefined>(undefined);
  protected readonly opened = linkedSignal<LocationViewModel[], LocationViewModel | undefined>({
    source: this.locationData,
    // Compares objects, not customer numbers: after new data the opened location stays only if the
    // very same object is in the list, else the window's content is cleared.
    computation: (locations, former) => locations.find((location) => location === former?.value),
  });

  constructor() {
    effect(() => {
      const locations = [...this.locationData(), ...this.positions()];
      if (locations.length && this.fitBounds()) {
        const bounds = new google.maps.LatLngBounds();
        locations.forEach((location) => bounds.extend(this.positionOf(location)));
        // The map is undefined until it reports itself initialized. Reading the signal here makes
        // the effect run again at that moment, so entries that came earlier are still fitted.
        this.map()?.fitBounds(bounds);
      }
    });
  }

  protected positionOf({
    latitude,
    longitude,
  }: LocationViewModel | CurrentPosition): google.maps.LatLngLiteral {
    return { lat: latitude, lng: longitude };
  }
}
