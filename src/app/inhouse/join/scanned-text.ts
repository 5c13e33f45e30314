/*
 * Sorts a scanned text into the code that is looked for or a fitting warning, with tableCodeOf
 * finding table codes and '/group/' marking an invitation.
 */
import type { WarningData } from '../../dialogs/generic/warning-dialog.component';
import { tableCodeOf } from '../table/table-entry';

export const notReadable: WarningData = {
  title: 'phQRCode_ScanFail_Title',
  content: 'phQRCode_ScanFail_Content',
  btnLabel: 'phQRCode_ScanFail_Button_Text',
};

export const wrongTableCode: WarningData = {
  title: 'phInHouse_WrongCode_Title',
  content: 'phInHouse_WrongCode_Description',
  btnLabel: 'phInHouse_WrongCode_Button',
};

export const wrongGroupCode: WarningData = {
  title: 'phGroupOrder_WrongCode_Title',
  content: 'phGroupOrder_WrongCode_Description',
  btnLabel: 'phGroupOrder_WrongCode_Button',
};

const groupMark = '/group/';

/** The code of the kind that is looked for, or the warning that the text deserves. */
export function codeIn(text: string, isGroupOrder: boolean): string | WarningData {
  const tableCode = tableCodeOf(text);
  const isInvitation = text.includes(groupMark);
  if (!isGroupOrder) {
    // An empty table code is still a code, so only a missing one falls through to the warnings.
    return tableCode ?? (isInvitation ? wrongTableCode : notReadable);
  }
  if (isInvitation && !text.endsWith(groupMark)) {
    return text.slice(text.lastIndexOf('/') + 1);
  }
  return tableCode === null ? notReadable : wrongGroupCode;
}
