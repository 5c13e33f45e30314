import { CoreUtils } from '../app/core/utilities/core-utils';
import { AppIdentity } from './company';

/** The same for every build, apart from the identity. */
export const AppSettings = {
  ...AppIdentity,
  /** When the shipped content was made: a shipped picture that has not changed since is current. */
  created_at_ymd: 20230926,
  created_at_hms: 112802,
  created_at: (): Date =>
    CoreUtils.GetMomentFromInt(AppSettings.created_at_ymd, AppSettings.created_at_hms),
  /** Minutes between two version checks. */
  update: { automatic: true, interval: 720 },
  /** Minutes between two complete synchronisations. */
  sync_interval: 60,
  loadingOverlay: {
    animationType: 'pulse',
    backdropBackgroundColour: 'rgba(255,255,255,1)',
    backdropBorderRadius: '4px',
    primaryColour: 'var(--brand-action)',
    secondaryColour: '#000000',
    tertiaryColour: '#000000',
    fullScreenBackdrop: true,
  },
  defaultCarouselConfig: { direction: 'horizontal', slidesPerView: 'auto' } as const,
  brightness: { qr_code: 0.85 },
};
