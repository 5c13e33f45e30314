export interface OrderResultTicket {
  /** As a text: eighteen digits do not fit into a number. */
  nr: string;
  /** YYYYMMDD, 0 for none. */
  valid_date_start_ymd: number;
  valid_date_end_ymd: number;
  valid_date_start_hms: number;
  valid_date_end_hms: number;
  label: string;
  amount: number;
  factor: number;
  /** The document's id. */
  pdf: string;
}

export interface OrderResultWebvoucher {
  nr: string;
  amount: number;
  pdf: string;
}

/** Columns are joined by "|", their entries by ",". Gives the rows; a missing entry is "". */
function rowsOf(text: string | null | undefined, width: number): string[][] {
  const columns = (text ?? '').split('|').map((column) => column.split(','));
  if (columns.length !== width) {
    return [];
  }
  return columns[0].map((_, row) => columns.map((column) => column[row] ?? ''));
}

function nrOf(entry: string): string {
  return entry.trim() || '0';
}

function numberOf(entry: string): number {
  return Number(entry) || 0;
}

export function extractTickets(text: string | null | undefined): OrderResultTicket[] {
  return rowsOf(text, 9).map(([nr, firstDay, lastDay, start, end, label, amount, factor, pdf]) => ({
    nr: nrOf(nr),
    valid_date_start_ymd: numberOf(firstDay),
    valid_date_end_ymd: numberOf(lastDay),
    valid_date_start_hms: numberOf(start),
    valid_date_end_hms: numberOf(end),
    label: label.replaceAll('\\-//', ','),
    amount: numberOf(amount),
    factor: numberOf(factor),
    pdf,
  }));
}

export function extractWebvouchers(text: string | null | undefined): OrderResultWebvoucher[] {
  return rowsOf(text, 3).map(([nr, amount, pdf]) => ({
    nr: nrOf(nr),
    amount: numberOf(amount),
    pdf,
  }));
}
