/*
 * Supplies the content of the introduction: the order of its cards, their German texts and the
 * options to select. The service builds a new object for each request, so selections made on one
 * copy do not show up in the next. Its methods return promises although the values are at hand, so
 * callers have to await them.
 */
import { Service } from '@angular/core';

export type StepName =
  | 'onBoardingGreeting'
  | 'onBoardingPostalCode'
  | 'onBoardingGender'
  | 'onBoardingBirthdate'
  | 'onBoardingAllergy'
  | 'onBoardingPreference';

export interface Choice {
  name: string;
  selected: boolean;
}

/**
 * Turns names into unselected options: choices('Vegan') gives [{ name: 'Vegan', selected: false
 * }]. Each call creates new objects, so "Fisch" among the allergies and "Fisch" among the
 * preferences are selected independently.
 */
const choices = (...names: string[]): Choice[] => names.map((name) => ({ name, selected: false }));

export class OnBoardingInfo {
  type = 1;
  repeatation = 3;
  routeList: string[] | null = null;
}

/** What the cards of the introduction say and offer, in their order. */
export class OnBoardingDetail {
  /**
   * The order of the array is the order of the steps. The type rejects an unknown name but does
   * not notice one that is missing or listed twice.
   */
  templateNames: StepName[] = [
    'onBoardingGreeting',
    'onBoardingPostalCode',
    'onBoardingGender',
    'onBoardingBirthdate',
    'onBoardingAllergy',
    'onBoardingPreference',
  ];
  StepDetailName = {
    title: 'Schön, dass Du da bist!',
    description: 'Wie dürfen wir Dich nennen?',
  };
  StepDetailPostal = {
    title: 'Wo bist Du zu Hause?',
    description: 'Deine Postleitzahl genügt uns.',
  };
  StepDetailGender = {
    title: 'Wie dürfen wir Dich ansprechen?',
    genders: [
      { id: 1, name: 'Frau' },
      { id: 2, name: 'Herr' },
      { id: 3, name: 'Einfach mit meinem Namen' },
    ],
  };
  StepDetailBirthday = { title: 'Wann feierst Du Geburtstag?' };
  StepDetailAllergy = {
    title: 'Worauf achtest Du beim Essen?',
    description: 'Allergene und Zusatzstoffe nennen wir Dir bei jedem Gericht.',
    alergies: choices(
      'Gluten',
      'Milch',
      'Eier',
      'Nüsse',
      'Erdnüsse',
      'Soja',
      'Fisch',
      'Krebstiere',
      'Sellerie',
      'Senf',
      'Sesam',
    ),
    additives: choices(
      'Farbstoff',
      'Konservierungsstoff',
      'Geschmacksverstärker',
      'Süßungsmittel',
      'Koffein',
    ),
  };
  StepDetailPrefences = {
    title: 'Was isst Du am liebsten?',
    description: 'Such Dir aus, worauf Du Lust hast.',
    preferences: choices(
      'Vegetarisch',
      'Vegan',
      'Scharf',
      'Fisch',
      'Fleisch',
      'Pizza',
      'Pasta',
      'Bowls',
      'Salate',
      'Süßes',
    ),
  };
}

@Service()
export class OnBoardingService {
  async GetOnBoardingInfo(): Promise<OnBoardingInfo> {
    return new OnBoardingInfo();
  }

  /**
   * A new instance starts with every option unselected; returning a shared one would carry over
   * earlier selections.
   */
  async GetOnBoardingDetail(): Promise<OnBoardingDetail> {
    return new OnBoardingDetail();
  }
}
