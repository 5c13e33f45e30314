import { localised } from '../../../core/language/current-locale';

const names = {
  less: ['Weniger', 'Less'],
  more: ['Mehr', 'More'],
  edit: ['Ändern', 'Edit'],
  remove: ['Entfernen', 'Remove'],
  offer: ['Angebot', 'Offer'],
  menu: ['Speisekarte', 'Menu'],
  previous: ['Vorige', 'Previous'],
  next: ['Nächste', 'Next'],
  erase: ['Letzte Ziffer löschen', 'Delete last digit'],
  pause: ['Anhalten', 'Pause'],
  play: ['Fortsetzen', 'Resume'],
  wait: ['Bitte warten', 'Please wait'],
} as const;

/** What screen readers call the controls that show no text. A location sends no texts for them. */
export function controlName(control: keyof typeof names): string {
  const [german, english] = names[control];
  return localised(german, english);
}
