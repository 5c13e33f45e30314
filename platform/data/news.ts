/*
 * Holds the news articles as a fixed German and English list and turns them into seed records on
 * request. Each row gives an age in days instead of a date, so news() works out the dates when it
 * is called, while newsPictures is built once, when the module loads. Both derive an article's id
 * from its position in the same list, and that shared rule is what lets a picture be matched to
 * its record. The list must therefore stay in order and must not be changed while the program
 * runs, or the two results would no longer agree.
 */
import type { ContentSeed } from './index.ts';
import { articleRecord, daysFromNow, type Article } from './records.ts';

/**
 * One row of the list: the Article fields plus an age. There is no id field here, because the id
 * follows from the position in the list. A new article belongs at the top, where it takes the next
 * free id and leaves the others alone: with 45 rows, a 46th on top gets id 46, and the old ones
 * keep 1 to 45. A row inserted or removed further down shifts the id of every row above it by one,
 * in the records and in the picture table alike, so anything that has kept an old id would then
 * point to a different article.
 */
interface News extends Article {
  /**
   * Age in whole days, counted back from the day news() is called; 0 means that same day. It is
   * written as a positive number and negated when the date is made, so 9 is passed on as -9.
   * Nothing sorts by this value: it sets the date alone, while the id comes from the position. The
   * ages must therefore grow from top to bottom by hand, as they do now from 0 to 290. If a row
   * were out of order, a higher id would carry an older date, and sorting by id and sorting by
   * date would give different results.
   */
  daysAgo: number;
}

/** The newest first; the last one has the id 1. */
const rows: News[] = [
  {
    daysAgo: 0,
    de: [
      'Entwurf: Wir suchen Testesser',
      'Fünf neue Gerichte, ein Abend, ehrliche Meinungen. Der Termin kommt noch.',
    ],
    en: [
      'Draft: tasters wanted',
      'Five new dishes, one evening, honest opinions. The date is still to come.',
    ],
    picture: 'sky plate+chef herb lemon',
    draft: true,
  },
  {
    daysAgo: 1,
    de: [
      'Die neue Karte ist da',
      'Zitronen-Linguine, Ofengemüse mit Feta und ein Burger ohne Fleisch, der trotzdem tropft.',
    ],
    en: [
      'Our new menu is here',
      'Lemon linguine, roasted vegetables with feta and a burger without meat that still drips.',
    ],
    picture: 'lime salad+pasta lemon herb',
  },
  {
    daysAgo: 3,
    de: [
      'Röstzwiebeln, endlich',
      'Ihr habt gefragt, wir haben geröstet: Den Brivola-Burger gibt es jetzt mit hausgemachten Röstzwiebeln.',
    ],
    en: [
      'Crispy onions, at last',
      'You asked, we fried: the Brivola burger now comes with home-made crispy onions.',
    ],
    picture: 'butter burger onion tomato',
  },
  {
    daysAgo: 6,
    de: [
      'Montags: Kaffee und Kuchen für 5,90 €',
      'Ein Stück Kuchen, eine Tasse Kaffee, kein Termin danach. Jeden Montag von 14 bis 17 Uhr.',
    ],
    en: [
      'Mondays: coffee and cake for €5.90',
      'A slice of cake, a cup of coffee, nowhere else to be. Every Monday from 2 to 5 pm.',
    ],
    picture: 'rose cake+coffee strawberry lemon',
  },
  {
    daysAgo: 9,
    de: [
      'Draußen sitzen in Meersburg',
      'Vierzig Plätze mit Blick aufs Wasser. Die Decken liegen bereit, die erste Reihe ist schnell weg.',
    ],
    en: [
      'Sit outside in Meersburg',
      'Forty seats with a view of the water. Blankets are ready, the front row goes fast.',
    ],
    picture: 'sky sailboat+coffee sun lemon',
    restaurant: 4712,
  },
  {
    daysAgo: 13,
    de: [
      'Mehrweg statt Müll',
      'Bowls und Getränke geben wir Dir gern in der Pfandschale mit. Zurück nehmen sie alle unsere Häuser.',
    ],
    en: [
      'Reuse instead of refuse',
      'We are happy to pack bowls and drinks in deposit containers. Every one of our restaurants takes them back.',
    ],
    picture: 'lime shoppingBags herb avocado',
  },
  {
    daysAgo: 17,
    de: [
      'Pizza ohne Gluten',
      'Unser neuer Teig aus Reis und Buchweizen wird knusprig wie der andere. Gebacken wird er auf einem eigenen Blech.',
    ],
    en: [
      'Pizza without gluten',
      'Our new rice and buckwheat dough turns out just as crisp. It is baked on a tray of its own.',
    ],
    picture: 'apricot pizza tomato herb',
  },
  {
    daysAgo: 20,
    de: [
      'Wir liefern jetzt auch nach Litzelstetten',
      'Mit dem Lastenrad, den Berg hinauf und trotzdem meist in einer halben Stunde.',
    ],
    en: [
      'We now deliver to Litzelstetten',
      'By cargo bike, uphill and still usually within half an hour.',
    ],
    picture: 'sky scooter houses tree',
    restaurant: 4711,
  },
  {
    daysAgo: 24,
    de: [
      'Hauslimonade Zitrone-Minze',
      'Frisch gepresst, kaum gesüßt, mit Minze vom Balkon unserer Köchin Samira.',
    ],
    en: [
      'House lemonade with mint',
      'Freshly squeezed, barely sweetened, with mint from the balcony of our chef Samira.',
    ],
    picture: 'sky tropicalDrink lemon herb',
  },
  {
    daysAgo: 29,
    de: [
      'Kinder essen sonntags für 4 €',
      'Kleine Nudeln, kleine Pizza oder kleiner Burger, dazu ein Saft. Die Buntstifte liegen bereit.',
    ],
    en: [
      'Children eat for €4 on Sundays',
      'Small pasta, small pizza or small burger, plus a juice. The crayons are waiting.',
    ],
    picture: 'butter pasta+juiceBox balloon strawberry',
  },
  {
    daysAgo: 34,
    de: [
      'Neu am Marienplatz: Frühstück ab 9 Uhr',
      'Pancakes, Porridge, Spiegelei. Für alle, deren Zug erst um zehn fährt.',
    ],
    en: [
      'New at Marienplatz: breakfast from 9 am',
      'Pancakes, porridge, fried eggs. For everyone whose train leaves at ten.',
    ],
    picture: 'butter pancakes+coffee blueberries strawberry',
    restaurant: 4718,
  },
  {
    daysAgo: 38,
    de: [
      'Unser Kaffee hat jetzt einen Namen',
      'Er heißt Finca Esperanza, kommt aus Honduras und wird in Radolfzell geröstet.',
    ],
    en: [
      'Our coffee now has a name',
      'It is called Finca Esperanza, comes from Honduras and is roasted in Radolfzell.',
    ],
    picture: 'apricot coffee chocolate cookie',
  },
  {
    daysAgo: 43,
    de: [
      'Quiz am Donnerstag',
      'Sechs Runden, vier Köpfe pro Team. Die Sieger essen umsonst, die Letzten bekommen Pommes.',
    ],
    en: [
      'Quiz on Thursday',
      'Six rounds, four heads per team. The winners eat for free, the last ones get fries.',
    ],
    picture: 'rose fries+beers star party',
    restaurant: 4711,
  },
  {
    daysAgo: 48,
    de: [
      'Beeren vom Hof Wagner',
      'Frisch, solange sie reif sind, danach aus dem Frost. Im Kuchen sind sie immer.',
    ],
    en: [
      'Berries from the Wagner farm',
      'Fresh while they are ripe, frozen after that. Always in the cake.',
    ],
    picture: 'rose strawberry+cake herb honey',
  },
  {
    daysAgo: 53,
    de: [
      'Am Tisch bestellen, ohne zu winken',
      'Scanne den Code auf dem Tisch, such Dir etwas aus, und wir bringen es. Bezahlen geht genauso.',
    ],
    en: [
      'Order at the table, no waving needed',
      'Scan the code on your table, pick something and we will bring it. Paying works the same way.',
    ],
    picture: 'lime phone+plate herb lemon',
  },
  {
    daysAgo: 58,
    de: [
      'Falafel, aber richtig',
      'Wir weichen die Kichererbsen jetzt selbst ein, einen ganzen Tag lang. Man schmeckt es.',
    ],
    en: [
      'Falafel done properly',
      'We now soak the chickpeas ourselves, for a whole day. You can taste it.',
    ],
    picture: 'lime pita+falafel avocado herb',
  },
  {
    daysAgo: 63,
    de: [
      'Wir suchen Dich für den Service',
      'Zwei Abende oder fünf Tage, mit Erfahrung oder ohne. Sprich uns beim nächsten Besuch einfach an.',
    ],
    en: [
      'We are looking for you',
      'Two evenings or five days, with experience or without. Just talk to us on your next visit.',
    ],
    picture: 'sky chef heart plate',
  },
  {
    daysAgo: 68,
    de: [
      'Kartoffeln mit Namen',
      'Linda, Laura und Annabelle wachsen auf dem Bodanrück und werden bei uns zu Pommes, Püree und Puffern.',
    ],
    en: [
      'Potatoes with names',
      'Linda, Laura and Annabelle grow up the hill and become our fries, mash and fritters.',
    ],
    picture: 'butter potato+fries onion herb',
  },
  {
    daysAgo: 74,
    de: [
      'Mehr Platz in der Altstadt',
      'Wir haben die Wand zum alten Lager herausgenommen. Jetzt passen auch große Runden an einen Tisch.',
    ],
    en: [
      'More room in the old town',
      'We took out the wall to the old storeroom. Now even large parties fit around one table.',
    ],
    picture: 'apricot house+party plate wine',
    restaurant: 4711,
  },
  {
    daysAgo: 80,
    de: [
      'Waffeltag am ersten Samstag',
      'Süß mit Beeren oder herzhaft mit Räucherlachs. Der Teig ruht schon.',
    ],
    en: [
      'Waffle day on the first Saturday',
      'Sweet with berries or savoury with smoked salmon. The batter is already resting.',
    ],
    picture: 'butter waffle strawberry blueberries',
  },
  {
    daysAgo: 86,
    de: [
      'Ein Stern für die Umwelt',
      'Seit diesem Monat kommt unser Strom vom Dach und vom Rhein. Der Pizzaofen merkt keinen Unterschied.',
    ],
    en: [
      'A star for the environment',
      'Since this month our power comes from the roof and from the Rhine. The pizza oven cannot tell.',
    ],
    picture: 'lime sun pizza tree',
  },
  {
    daysAgo: 92,
    de: [
      'Suppe des Tages, jeden Tag',
      'Montag Linse, Dienstag Kürbis, Mittwoch Tomate. Den Rest entscheidet der Markt.',
    ],
    en: [
      'Soup of the day, every day',
      'Lentil on Monday, pumpkin on Tuesday, tomato on Wednesday. The market decides the rest.',
    ],
    picture: 'apricot stew bread pumpkin',
  },
  {
    daysAgo: 98,
    de: [
      'Danke für 10.000 Sterne',
      'So viele habt Ihr uns im letzten Jahr gegeben. Die Küche hat sie mit Eis gefeiert.',
    ],
    en: [
      'Thank you for 10,000 stars',
      'That is how many you gave us last year. The kitchen celebrated with ice cream.',
    ],
    picture: 'sky star+iceCream party heart',
  },
  {
    daysAgo: 104,
    de: [
      'Bowls zum Selberbauen',
      'Reis oder Quinoa, Tofu oder Lachs, und so viel Gemüse, wie hineinpasst.',
    ],
    en: [
      'Build your own bowl',
      'Rice or quinoa, tofu or salmon, and as many vegetables as will fit.',
    ],
    picture: 'lime salad+avocado carrot corn',
  },
  {
    daysAgo: 110,
    de: [
      'Gutscheine zum Verschenken',
      'Für Geburtstage, Umzugshelfer und alle, die sonst schon alles haben.',
    ],
    en: ['Vouchers to give away', 'For birthdays, moving helpers and everyone who has everything.'],
    picture: 'butter gift balloon heart',
  },
  {
    daysAgo: 117,
    de: [
      'Abholen ohne Schlange',
      'Bestell in der App und sag uns, wann Du kommst. Dein Essen steht dann am Tresen rechts.',
    ],
    en: [
      'Pick up without queuing',
      'Order in the app and tell us when you are coming. Your food will be on the right of the counter.',
    ],
    picture: 'lime shoppingBags+burger herb tomato',
  },
  {
    daysAgo: 124,
    de: [
      'Chili, das wärmt',
      'Rind oder rein pflanzlich, vier Stunden geschmort. Scharf genug, um die Mütze abzunehmen.',
    ],
    en: [
      'Chilli that warms you up',
      'Beef or all plants, braised for four hours. Hot enough to take your hat off.',
    ],
    picture: 'rose stew chilli beans',
  },
  {
    daysAgo: 131,
    de: [
      'Frische Pasta aus Radolfzell',
      'Familie Conti macht uns die Linguine, und zwar jeden Morgen.',
    ],
    en: [
      'Fresh pasta from Radolfzell',
      'The Conti family makes our linguine, every single morning.',
    ],
    picture: 'apricot pasta tomato herb',
  },
  {
    daysAgo: 138,
    de: [
      'Punkte sammeln mit jedem Essen',
      'Ab zehn Mittagessen geht das elfte auf uns. Die App zählt für Dich mit.',
    ],
    en: [
      'Collect points with every meal',
      'After ten lunches the eleventh is on us. The app keeps count.',
    ],
    picture: 'butter star+plate heart lemon',
  },
  {
    daysAgo: 145,
    de: ['Krapfen am Freitag', 'Gefüllt mit Hagebutte, gezuckert und um drei meistens schon weg.'],
    en: ['Doughnuts on Friday', 'Filled with rosehip jam, sugared, and usually gone by three.'],
    picture: 'rose doughnut+coffee cherries honey',
  },
  {
    daysAgo: 152,
    de: [
      'Brot vom Vortag',
      'Was am Abend übrig ist, wird morgens zu Croutons oder French Toast. Weggeworfen wird nichts.',
    ],
    en: [
      "Yesterday's bread",
      'What is left in the evening becomes croutons or French toast by morning. Nothing is thrown away.',
    ],
    picture: 'butter bread+friedEgg honey herb',
  },
  {
    daysAgo: 160,
    de: ['Längere Abende in Meersburg', 'Samstags bleibt die Seeterrasse jetzt bis 23 Uhr offen.'],
    en: [
      'Longer evenings in Meersburg',
      'On Saturdays the lake terrace now stays open until 11 pm.',
    ],
    picture: 'sky sailboat sun wine',
    restaurant: 4712,
  },
  {
    daysAgo: 168,
    de: [
      'Zehn Jahre Brivola',
      'Angefangen haben wir mit acht Stühlen und einem Ofen. Den Ofen haben wir noch.',
    ],
    en: [
      'Ten years of Brivola',
      'We started with eight chairs and one oven. We still have the oven.',
    ],
    picture: 'sky sparklingWine party star',
  },
  {
    daysAgo: 176,
    de: [
      'Kekse für die Tafel',
      'Jede Tüte kostet 5 €, und alle fünf gehen an die Tafel. Letztes Jahr waren es 2.140 €.',
    ],
    en: [
      'Cookies for the food bank',
      'Every bag costs €5, and all five go to the food bank. Last year it was €2,140.',
    ],
    picture: 'apricot cookie chocolate heart',
  },
  {
    daysAgo: 184,
    de: [
      'Fondue für zwei',
      'Freitag- und Samstagabend, mit Brot, Birnen und sehr viel Käse. Bitte vorher reservieren.',
    ],
    en: [
      'Fondue for two',
      'Friday and Saturday evenings, with bread, pears and a great deal of cheese. Please book ahead.',
    ],
    picture: 'butter fondue+bread cheese pear',
    restaurant: 4711,
  },
  {
    daysAgo: 193,
    de: [
      'Sonntagsbraten zum Mitnehmen',
      'Mit Knödeln, Rotkraut und einer Anleitung für den Ofen. Bestell bis Freitagabend.',
    ],
    en: [
      'Sunday roast to take away',
      'With dumplings, red cabbage and instructions for your oven. Order by Friday evening.',
    ],
    picture: 'apricot roast dumpling onion',
  },
  {
    daysAgo: 202,
    de: [
      'Süßkartoffel in fünf Formen',
      'Suppe, Pommes, Püree, Salat und Kuchen. Welche ist Deine?',
    ],
    en: ['Sweet potato in five shapes', 'Soup, fries, mash, salad and cake. Which one is yours?'],
    picture: 'apricot sweetPotato+fries mapleLeaf herb',
  },
  {
    daysAgo: 211,
    de: [
      'Unsere Azubis kochen',
      'Am Mittwochabend gehört die Küche Lena, Yusuf und Tim. Drei Gänge für 24 €.',
    ],
    en: [
      'Our apprentices take over',
      'On Wednesday evening the kitchen belongs to Lena, Yusuf and Tim. Three courses for €24.',
    ],
    picture: 'lime chef+plate carrot herb',
    restaurant: 4718,
  },
  {
    daysAgo: 220,
    de: [
      'Neuer Wein aus Hagnau',
      'Ein Müller-Thurgau, der nach Apfel und nach Feierabend schmeckt.',
    ],
    en: ['New wine from Hagnau', 'A Müller-Thurgau that tastes of apples and the end of the day.'],
    picture: 'lime wine+grapes apple cheese',
  },
  {
    daysAgo: 230,
    de: [
      'Allergene auf einen Blick',
      'Auf jeder Produktseite steht jetzt, was drin ist. Frag trotzdem, wenn Du unsicher bist.',
    ],
    en: [
      'Allergens at a glance',
      'Every product page now tells you what is inside. Do ask if you are unsure.',
    ],
    picture: 'sky peanuts+egg shrimp almondMilk',
  },
  {
    daysAgo: 240,
    de: [
      'Eis aus Radolfzell',
      'Vanille, Schokolade und jeden Monat eine Überraschung. Im Moment ist es Feige.',
    ],
    en: [
      'Ice cream from Radolfzell',
      'Vanilla, chocolate and a surprise every month. At the moment it is fig.',
    ],
    picture: 'rose iceCream+softIce cherries strawberry',
  },
  {
    daysAgo: 251,
    de: [
      'Für Schwimmer: nass willkommen',
      'Wer direkt aus dem See kommt, bekommt ein Handtuch für den Stuhl.',
    ],
    en: [
      'Swimmers: wet is welcome',
      'If you come straight from the lake, we have a towel for your chair.',
    ],
    picture: 'sky waterDrop+beachUmbrella sun sailboat',
    restaurant: 4712,
  },
  {
    daysAgo: 262,
    de: [
      'Wraps für unterwegs',
      'In einer Minute eingewickelt, mit einer Hand zu essen. Die andere bleibt am Lenker.',
    ],
    en: [
      'Wraps for the road',
      'Rolled in a minute, eaten with one hand. Keep the other one on the handlebar.',
    ],
    picture: 'lime burrito avocado chicken',
  },
  {
    daysAgo: 274,
    de: [
      'Wir haben die Suppe probiert',
      'Zu salzig, habt Ihr geschrieben. Stimmt. Jetzt ist sie es nicht mehr. Danke!',
    ],
    en: ['We tried the soup', 'Too salty, you wrote. You were right. Not any more. Thank you!'],
    picture: 'butter stew+heart tomato herb',
  },
  {
    daysAgo: 290,
    de: [
      'Hallo, App!',
      'Karte, Bestellung, Punkte und Neuigkeiten wohnen ab heute in Deiner Tasche.\n\nFehlt Dir etwas? Unter „Feedback“ hören wir zu.',
    ],
    en: [
      'Hello, app!',
      'From today our menu, orders, points and news live in your pocket.\n\nMissing something? Tell us under “Feedback”.',
    ],
    picture: 'lime phone+heart star burger',
  },
];

/**
 * Builds the seed from scratch on each call, in list order, so the newest article comes first with
 * the highest id. Ids count down from the length of the list: with 45 rows, index 0 gets 45 - 0 =
 * 45, the row aged 9 days at index 4 gets 41, and the last one at index 44 gets 1. No row is
 * filtered out here, so the draft at the top is in the result too and uses up an id. The
 * restaurants list is handed unchanged to articleRecord for every row; an empty list does not
 * shorten the result at this point.
 */
export function news(restaurants: number[]): ContentSeed {
  // The order of the keys matters: the fields from articleRecord are spread last, so if it ever
  // returned an id or a date_ymd of its own, that value would replace the one computed here. The
  // whole row is passed to it, including daysAgo, which is not part of Article; TypeScript accepts
  // this because the row is a variable and not a fresh object literal. The date is worked out anew
  // for each row, so a call on a later day gives later dates for the same ids, and two results are
  // comparable by id but not by date.
  return {
    type: 0,
    records: rows.map((row, index) => ({
      id: rows.length - index,
      date_ymd: daysFromNow(-row.daysAgo),
      ...articleRecord(row, restaurants),
    })),
  };
}

/**
 * Maps each article id to its picture description, for code that has an id and needs the picture.
 * The id formula is repeated from news() and must be changed in both places together: index 0 of
 * 45 rows gives key 45 here and id 45 there. The draft has an entry as well. Object keys are
 * strings, though looking one up with a number works, and whole-number keys are listed in
 * ascending order, so looping over this object starts with the oldest article, the reverse of the
 * list. An id outside 1 to 45 yields undefined, which the inferred type does not necessarily
 * reveal.
 */
export const newsPictures = Object.fromEntries(
  rows.map(({ picture }, index) => [rows.length - index, picture]),
);
