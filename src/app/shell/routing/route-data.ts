import { computed, inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { Observable } from 'rxjs';
import type { ContentType, WebShopMode } from '../../core/enumerations';
import type { ItemGroupMenuViewModel } from '../../store/models/item-group';
import type { WebshopSettings } from '../../store/models/webshop-settings';
import {
  RegisterPrivacyDataResolver,
  type MenuSettingData,
  type RegisterPrivacyData,
} from '../guards/resolvers';

/**
 * What one screen can hand to the next, by key. A feature whose types the shell may not import adds
 * its keys beside them: `declare module '…/route-data' { interface HandOver { … } }`.
 */
export interface HandOver {
  activeItemGroupId: number;
  useBrowserHistory: boolean;
  targetScrollId: number;

  returnUrl: string;
  tabIndex: number;
  forgetPassword: boolean;
  userName: string;

  tablecode: string;
  isGroupOrder: boolean;

  groupcode: string | null;
  groupname: string | null;
  groupcreator: string | null;
  location: number;
}

/** What a route can say about the frame around its screen. */
export interface FrameData {
  animation?: string;
  hideFooter?: boolean;
  highlightContentType?: ContentType;
  moduleNameReference?: string;
  showCookiebanner?: boolean;
  showLocationCheckedIn?: boolean;
  simpleBackRoute?: string;
}

/** What resolvers deliver, by key. A screen reads only the keys that its route resolves. */
export interface ResolvedData {
  serviceId: WebShopMode;
  locationId: number;
  itemGroups: ItemGroupMenuViewModel[] | null;
  menuSettingData: MenuSettingData;
  webshopSettings: WebshopSettings | null;
  settingsViewModel: RegisterPrivacyData | null;
  useBrowserHistory: boolean;
  hasLikeFilter: boolean;
}

export function injectResolvedData(): Signal<ResolvedData> {
  return toSignal(inject(ActivatedRoute).data as Observable<ResolvedData>, { requireSync: true });
}

/** The terms text of the current route, also when it comes after the screen has opened. */
export function injectRegisterPrivacyData(): Signal<RegisterPrivacyData | null> {
  const resolved = injectResolvedData();
  const { arrived } = inject(RegisterPrivacyDataResolver);
  return computed(() => resolved().settingsViewModel ?? arrived());
}
