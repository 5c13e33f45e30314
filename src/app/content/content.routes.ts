/*
 * Maps each content address to a screen whose code is imported on demand. Route data may name an
 * animation and the content type to highlight. The two list routes also resolve hasLikeFilter
 * before they open, and the router merges it into the same data, where the list page reads it.
 */
import { mapToResolve, Routes } from '@angular/router';
import { ContentType } from '../core/enumerations';
import { LikeFilterResolver } from '../shell/guards/resolvers';

/**
 * Shared by both term routes, so the address with an id and the one without it open the same
 * component.
 */
const termScreen = () => import('./terms/term.component').then((file) => file.termComponent);

export const contentRoutes: Routes = [
  {
    path: 'news',
    // The import yields the whole module, so the component class has to be picked out of it.
    loadComponent: () => import('./news/news.component').then((file) => file.NewsComponent),
    data: { animation: 'newsIn', highlightContentType: ContentType.News },
    resolve: { hasLikeFilter: mapToResolve(LikeFilterResolver) },
  },
  {
    path: 'newsdetail/:id',
    loadComponent: () =>
      import('./news/news-detail.component').then((file) => file.NewsDetailComponent),
    data: { animation: 'newsOut', highlightContentType: ContentType.News },
  },
  {
    path: 'event',
    loadComponent: () => import('./events/event.component').then((file) => file.EventComponent),
    data: { animation: 'eventIn', highlightContentType: ContentType.Event },
    resolve: { hasLikeFilter: mapToResolve(LikeFilterResolver) },
  },
  {
    path: 'eventdetail/:id',
    loadComponent: () =>
      import('./events/event-detail.component').then((file) => file.EventDetailComponent),
    data: {
      animation: 'eventOut',
      highlightContentType: ContentType.Event,
    },
  },
  {
    path: 'termcondition',
    loadComponent: termScreen,
    data: { highlightContentType: ContentType.Impressum, showCookiebanner: false },
  },
  {
    path: 'termcondition/:id',
    loadComponent: termScreen,
    data: { highlightContentType: ContentType.Impressum, showCookiebanner: false },
  },
  {
    path: 'feedback',
    loadComponent: () =>
      import('./feedback/feedback.component').then((file) => file.FeedbackComponent),
    data: { animation: 'userOut' },
  },
];
