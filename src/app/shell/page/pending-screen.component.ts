/*
 * Combines the sub-header and an empty-page text into a placeholder for a route.
 */
import { Component } from '@angular/core';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SubheaderComponent } from './subheader.component';

/** Stands where a screen is still to come. */
@Component({
  imports: [EmptyPageComponent, SubheaderComponent],
  template: `
    <qd-subheader />
    <qd-emptypage emptyTitle="phEmptyTab_Title" emptyContent="phEmptyTab_Content" />
  `,
})
export class PendingScreenComponent {}

/**
 * Has the form of a lazy `loadComponent`, though the class is already here.
 */
export const pendingScreen = () => Promise.resolve(PendingScreenComponent);
