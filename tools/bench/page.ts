// The floors that the app is measured against, and the app's own parts without its screens.
import { Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';

@Component({ selector: 'bench-floor', template: '<h1>Brivola</h1>' })
class EmptyPage {}

if (location.hash === '#parts') {
  void import('./parts').then(({ offerParts }) => offerParts());
} else {
  void bootstrapApplication(EmptyPage);
}
