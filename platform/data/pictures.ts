import { serviceCallPictures } from './company.ts';
import { eventPictures } from './events.ts';
import { homePictures } from './home.ts';
import { kioskProductPictures } from './kiosk-products.ts';
import { restaurants } from './locations.ts';
import { benefitPictures, bonusPictures, couponPictures } from './loyalty.ts';
import { menu } from './menu.ts';
import { newsPictures } from './news.ts';
import { recipeLinkPictures } from './recipe-links.ts';

/**
 * Pictures in words, by content type and id: the ground, what stands in front with the main thing
 * first, and what lies blurred at the edges, as in "butter burger+fries tomato herb".
 */
export const pictures: Record<number, Record<number, string>> = {
  0: newsPictures,
  1: couponPictures,
  2: eventPictures,
  4: {
    4711: 'apricot tower+pizza tree herb',
    4712: 'sky sailboat+tropicalDrink beachUmbrella lemon',
    4713: 'sky anchor+shrimp lemon tomato',
    4714: 'lime beachUmbrella+iceCream sun herb',
    4715: 'sky ship+burger tree lemon',
    4716: 'butter house+sailboat sunflower tree',
    4717: 'lime jar+honey+bread tomato herb',
    4718: 'rose houses+coffee croissant tree',
    4719: 'butter picnicBasket+cheese+baguette tomato herb',
    4720: 'rose cocktail+skewer star lemon',
    4721: 'sky tram+pita tree falafel',
    4722: 'apricot scooter+burger+fries tomato herb',
  },
  6: bonusPictures,
  ...homePictures,
  16: {
    1: 'butter burger+heart tomato herb',
    2: 'apricot pancakes+coffee strawberry croissant',
    3: 'rose burger+fries tomato lettuce',
    4: 'lime salad+avocado tomato lemon',
    5: 'apricot pizza+pasta tomato herb',
    6: 'butter steak+chicken potato herb',
    7: 'sky pancakes+softIce balloon strawberry',
    8: 'rose cake+iceCream strawberry cookie',
    9: 'sky tropicalDrink+beer lemon herb',
    10: 'lime herb+potato butter lemon',
    11: 'butter chef+chilli tomato',
    12: 'butter jar+honey strawberry olive',
    13: 'sky ship+wine star',
    14: 'rose gift+party star',
  },
  17: {
    ...Object.fromEntries(menu.map(({ number, picture }) => [number, picture])),
    ...kioskProductPictures,
  },
  21: benefitPictures,
  22: { 0: 'butter plate+wine+bread tomato herb' },
  23: serviceCallPictures,
  24: { 0: 'lime pizza+beers tomato herb' },
  28: recipeLinkPictures,
  900: Object.fromEntries(restaurants.map(({ id }) => [id, 'logo'])),
  901: { 4712: 'sky sailboat+iceCream sun herb' },
};
