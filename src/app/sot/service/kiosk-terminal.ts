import { Service, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { SOTSettingsDataModel } from '../../store/models/sot';
import { SOTSettingsViewModel } from './models/settings-view-model';

/** The start-up page shows these texts as they are. */
export enum InitialisationStatus {
  none = '[none]',
  wait_for_init = 'Warte auf die Initialisierung...',
  start_init = 'Starte die Initialisierung...',
  sync_data_sot = 'Synchronisiere SOT-Daten vom Tessaro Portal...',
  sync_data_products = 'Synchronisiere Artikelstamm-Daten vom Tessaro Portal...',
  prepare_data = 'Verarbeitung der Daten...',
  open_connection = 'Verbindung zum Tessaro POS wird hergestellt...',
  error = 'Fehler bei der Initialisierung',
  done = 'Starte SOT Oberfläche',
}

/** The stored value that names the location of the last start. */
export const locationKey = 'sotLocation';

/** What this terminal is: where it stands, how it takes money, and how far its start has come. */
@Service()
export class KioskTerminal {
  location?: number;
  payAtTerminal = false;
  payAtPOS = false;
  payAtCard = false;
  /** Only the defaults until the location's own are loaded. */
  readonly settings = signal(new SOTSettingsViewModel(new SOTSettingsDataModel()));
  /** Stays true once set, although every rebuild of the catalogue changes the status. */
  hasStarted = false;

  private readonly currentStatus = signal(InitialisationStatus.wait_for_init);
  private readonly statusChanges = new Subject<void>();
  readonly status = this.currentStatus.asReadonly();
  readonly evInitalisationStatusChanged = this.statusChanges.asObservable();

  settleLocation!: () => void;
  /** Before that, the stored location may be a former one whose stores are being deleted. */
  readonly locationSettled = new Promise<void>((resolve) => (this.settleLocation = resolve));

  changeInitalisationStatus(status: InitialisationStatus): void {
    this.hasStarted ||= status === InitialisationStatus.done;
    this.currentStatus.set(status);
    this.statusChanges.next();
  }
}
