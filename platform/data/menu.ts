/** What the restaurants cook and sell, one line for each dish. */
export interface Dish {
  /** The number at the point of sale, which also names the picture. */
  number: number;
  /**
   * Comes from the block in which the line stands, not from a cell, so moving a line to another
   * block is all it takes to change it. The same names appear in Restaurant.serves, which limits a
   * location to certain sections: a dish moved from burger to grill stays within reach of the
   * night kitchen, which lists both, but not of the food truck, which lists burger, sides and
   * cold.
   */
  section: Section;
  /**
   * Needs a decimal point and no currency sign in the line: 8.90 becomes 8.9 and 39.00 becomes 39,
   * while 8,90 would become NaN and an empty cell 0, neither with an error. Trailing zeros are
   * lost, so a display has to put the two decimals back. The deposit is not included but stands in
   * the notes: dish 701 has price 4.9 and pf=0.25. The floor for discounts is a note as well, like
   * min=13.5 beside the 15.90 of dish 104. Number 981 is priced at 0, so zero does not mean that a
   * price is missing.
   */
  price: number;
  /**
   * Often repeats the volume that the notes give as l. Dish 704 has "0,33 l" here, "0.33 l" in the
   * English name and l=0.33 in its notes, and none of them is derived from another. A new size has
   * to be entered in all three places, with a decimal comma in the German name and a point in the
   * other two.
   */
  label_de: string;
  /**
   * Stands right after the German name in the line. Both are plain strings, so neither the
   * compiler nor readDish notices when the two are swapped. There is no fallback to German either:
   * an empty cell simply becomes "".
   */
  label_en: string;
  /**
   * Has to stay on the same source line as the rest of the dish however long it gets, because menu
   * takes every line break for the start of a new dish. The blocks are template literals, so a
   * backtick would end the block, a dollar sign followed by an opening brace would start an
   * expression, and a backslash would be read as an escape.
   */
  text_de: string;
  /**
   * Amounts mentioned in the text are not read from it. Dish 155 says "Eight wings" and carries
   * pc=8 for the same fact, and dish 906 says "A dozen" and carries pc=12. When a portion changes,
   * both texts and the note have to be changed together.
   */
  text_en: string;
  /** A picture description (see `pictures`); "" for no picture. */
  picture: string;
  /**
   * Single words in the order of the line, such as beef and hot for dish 101. The list is empty
   * when the cell is, as for dish 106, and never undefined, so it can be searched without a check.
   * A tag cannot contain a blank, and a word written twice would be kept twice. Tags and the keys
   * in contains are entered independently and nothing compares them: dish 801 has the tag egg and,
   * in the next cell, keys of its own. A changed recipe therefore means looking at both cells.
   */
  tags: string[];
  /** Keys of additives and allergens. */
  contains: string[];
  /** Whatever sets the dish apart: "fav", "age=16". */
  notes: Map<string, string>;
}

/**
 * Derived from the object below, so a new block extends the type without a second list to
 * maintain, and a misspelt section in Restaurant.serves does not compile. This depends on sections
 * having no type annotation: declared as Record<string, string>, its keys would no longer be known
 * and any string would pass. The type may stand above the constant because types are not evaluated
 * at run time. For the same reason the type import in locations.ts does not load this module.
 */
export type Section = keyof typeof sections;

/**
 * In each line: number, price, names, descriptions, picture, tags, additives and allergens, notes:
 *   fav             among the guests' favourites
 *   A, B            only on the menu of the house, only to go
 *   plain, x=pizza  without extras, with the extras of that name instead of the section's
 *   pf=0.25         deposit for what leaves the house
 *   set=1           served within that time set; night and season: served in that window
 *   min=9.5, full   a discount stops there, there is no discount
 *   age=18, alc=5, caf=80, l=0.5, kg=0.25, pc=6
 */
export const sections = {
  breakfast: `
    801 | 8.90 | Pancakes mit Ahornsirup | Pancakes with maple syrup | Drei luftige Pancakes mit Butter, Ahornsirup und frischen Beeren | Three fluffy pancakes with butter, maple syrup and fresh berries | butter pancakes strawberry blueberries | veg egg | Ao Ac Ag | fav set=1 plain
    802 | 9.90 | Seefrühstück für Frühaufsteher | Lakeside breakfast | Zwei Bauernbrötchen, Bergkäse, Schinken, Ei und hausgemachte Marmelade | Two farmhouse rolls, mountain cheese, ham, egg and homemade jam | apricot bread+cheese+egg butter tomato | egg | Ao Ap Ac Ag Z1 Z3 Z22 | set=1
    803 | 8.50 | Avocadobrot mit pochiertem Ei | Avocado toast with poached egg | Geröstetes Sauerteigbrot, cremige Avocado, Ei und Kresse | Toasted sourdough, creamy avocado, egg and cress | lime avocado+bread+egg tomato herb | veg egg | Ao Ap Ac | set=1 fav
    804 | 7.90 | Shakshuka aus dem Pfännchen | Skillet shakshuka | Eier in würziger Tomaten-Paprika-Soße, dazu warmes Fladenbrot | Eggs in a spicy tomato and pepper sauce with warm flatbread | rose friedEgg tomato pepper | veg hot egg | Ao Ac | set=1
    805 | 6.50 | Porridge mit Apfel und Zimt | Porridge with apple and cinnamon | Haferflocken in Mandelmilch, geschmorter Apfel und Walnüsse | Oats in almond milk with braised apple and walnuts | butter soup+apple apple mapleLeaf | veg | Ar Au Aw | set=1 plain pf=2
    806 | 5.90 | Joghurt mit Honig und Beeren | Yoghurt with honey and berries | Cremiger Naturjoghurt, Bodenseehonig und knuspriges Müsli | Creamy yoghurt, local honey and crunchy granola | sky soup+honey blueberries strawberry | veg | Ag Ar Ah | set=1 plain pf=2
    807 | 2.80 | Buttercroissant | Butter croissant | Jeden Morgen frisch gebacken, außen kross und innen zart | Baked fresh every morning, crisp outside and tender inside | apricot croissant butter | veg | Ao Ac Ag | plain
    808 | 3.20 | Laugenbrezel mit Butter | Pretzel with butter | Noch warm aus dem Ofen, mit Butter vom Allgäuer Hof | Warm from the oven with butter from an Allgäu farm | butter pretzel butter | veg | Ao Ag | plain
    809 | 10.90 | Bagel mit Räucherlachs | Smoked salmon bagel | Frischkäse, Dillgurke, Kapern und Räucherlachs | Cream cheese, dill cucumber, capers and smoked salmon | rose bagel lemon cucumber | fish | Ao Ad Ag Ak | set=1
    810 | 9.50 | Rührei mit Speck und Schnittlauch | Scrambled eggs with bacon and chives | Drei Landeier, knuspriger Speck und Bauernbrot | Three farm eggs, crispy bacon and farmhouse bread | butter friedEgg+bacon bread herb | egg | Ao Ap Ac Ag Z3 Z22 | set=1
  `,
  burger: `
    101 | 13.90 | Brivola-Burger mit Röstzwiebeln | Brivola burger with crispy onions | Rind aus der Region, Cheddar und Gurke im Briochebrötchen | Local beef, cheddar and pickles in a brioche bun | butter burger tomato herb | beef hot | Ao Ac Ag Aj Ak Z1 | fav
    102 | 12.90 | Cheeseburger vom Hof | Farmhouse cheeseburger | Doppelt Käse, Tomate, Salat und unsere Burgersoße | Double cheese, tomato, lettuce and our burger sauce | apricot burger cheese tomato | beef | Ao Ac Ag Aj Ak Z1 |
    103 | 14.50 | Bacon-Burger mit Ahornzwiebeln | Bacon burger with maple onions | Knuspriger Speck, Zwiebeln in Ahornsirup und rauchige Mayo | Crispy bacon, onions in maple syrup and smoky mayo | rose burger+bacon onion tomato | beef | Ao Ac Ag Aj Ak Z1 Z3 Z22 |
    104 | 15.90 | Trüffelburger mit Bergkäse | Truffle burger with mountain cheese | Allgäuer Bergkäse, gebratene Pilze und Trüffelcreme | Allgäu mountain cheese, fried mushrooms and truffle cream | butter burger mushroom cheese | beef | Ao Ac Ag Aj Ak | min=13.5
    105 | 13.50 | Chili-Burger Inferno | Chilli burger Inferno | Jalapeños, Chilisoße und Pfefferkäse für Mutige | Jalapeños, chilli sauce and pepper cheese for the brave | rose burger+chilli chilli tomato | beef hot | Ao Ac Ag Aj Ak Z1 |
    106 | 12.90 | Hähnchenburger mit Limettenmayo | Chicken burger with lime mayo | Knusprig paniertes Hähnchen, Krautsalat und Limettenmayo | Crispy chicken, coleslaw and lime mayo | lime burger+chicken lemon lettuce | | Ao Ac Ag Aj Ak |
    107 | 12.50 | Veggie-Burger mit Halloumi | Halloumi burger | Gegrillter Halloumi, Ofenpaprika und Minzjoghurt | Grilled halloumi, roasted pepper and mint yoghurt | lime burger cheese herb | veg | Ao Ac Ag Ak |
    108 | 12.90 | Schwarze-Bohnen-Burger | Black bean burger | Patty aus Bohnen und Mais, Guacamole und Koriander | Bean and corn patty, guacamole and coriander | lime burger+avocado corn beans | veg hot | Ao Ak Aj |
    109 | 13.90 | Fischburger vom Felchen | Whitefish burger | Bodenseefelchen in Bierteig, Remoulade und Gurke | Lake whitefish in beer batter, remoulade and cucumber | sky burger+lemon cucumber lemon | fish | Ao Aq Ac Ad Ag Aj Ak |
    110 | 10.90 | Spar-Menü: Cheeseburger und Pommes | Meal deal: cheeseburger and fries | Unser kleiner Cheeseburger, Pommes sind schon dabei | Our small cheeseburger, fries included | butter burger+fries tomato | beef | Ao Ac Ag Aj Ak Z1 | x=meal full
    111 | 10.50 | Hähnchen-Wrap mit Avocado | Chicken wrap with avocado | Gegrilltes Hähnchen, Avocado, Mais und Joghurtdressing | Grilled chicken, avocado, corn and yoghurt dressing | sky burrito avocado | gluten | Ao Ag Aj | fav x=wrap
    112 | 9.90 | Falafel-Wrap mit Hummus | Falafel wrap with hummus | Warme Falafel, Hummus, Rotkohl und Granatapfel | Warm falafel, hummus, red cabbage and pomegranate | apricot burrito+falafel tomato herb | veg gluten | Ao Ak | x=wrap
    113 | 9.50 | Club-Sandwich | Club sandwich | Pute, Speck, Ei und Tomate in drei Scheiben Toast | Turkey, bacon, egg and tomato between three slices of toast | butter sandwich tomato lettuce | egg gluten | Ao Ac Ag Aj Z3 Z22 | x=wrap
    114 | 8.90 | Hotdog mit Gurkenrelish | Hot dog with pickle relish | Bockwurst, Röstzwiebeln und hausgemachtes Relish | Sausage, crispy onions and homemade relish | apricot hotDog cucumber onion | gluten | Ao Aj Z1 Z3 Z8 Z22 | x=wrap
    115 | 11.90 | Tacos mit Zupfrind | Pulled beef tacos | Drei Maistacos, zwölf Stunden geschmortes Rind und Limette | Three corn tacos with slow-cooked beef and lime | butter taco lemon chilli | beef hot | Ai Aj | x=wrap
  `,
  sides: `
    151 | 5.90 | Süßkartoffel-Pommes | Sweet potato fries | Mit Rauchsalz und Limettenmayo | With smoked salt and lime mayo | rose fries sweetPotato | veg | Ac Aj | fav plain
    152 | 3.90 | Pommes frites | French fries | Doppelt gebacken, mit Meersalz | Twice fried, with sea salt | apricot fries | veg | | plain
    153 | 5.50 | Zwiebelringe im Bierteig | Beer-battered onion rings | Knusprig und goldgelb, dazu Schmand | Crisp and golden, with sour cream | butter onion+doughnut herb | veg gluten | Ao Aq Ag | plain pc=8
    154 | 4.50 | Krautsalat nach Omas Art | Grandma’s coleslaw | Weißkohl, Karotte und ein Hauch Kümmel | White cabbage, carrot and a hint of caraway | lime salad+carrot lettuce | veg | Aj | plain pf=2
    155 | 6.90 | Knusprige Hähnchenflügel | Crispy chicken wings | Acht Stück mit Honig-Chili-Glasur | Eight wings glazed with honey and chilli | rose chicken chilli honey | hot | Ao Af Ak | plain pc=8
    156 | 5.90 | Hummus mit warmem Fladenbrot | Hummus with warm flatbread | Mit Olivenöl, Kreuzkümmel und Granatapfel | With olive oil, cumin and pomegranate | butter flatbread+beans olive herb | veg gluten | Ao Ak | plain
    157 | 6.50 | Tagessuppe | Soup of the day | Kürbis mit Ingwer, dazu geröstetes Bauernbrot und Kernöl | Pumpkin with ginger, toasted farmhouse bread and seed oil | | veg gluten | Ao Ap Ai Ag | fav plain pf=2
    158 | 1.20 | Hausgemachte Trüffelmayo | Homemade truffle mayo | Ein Schälchen zum Dippen | A little bowl for dipping | | veg egg | Ac Aj | plain
  `,
  bowls: `
    201 | 11.90 | Falafel-Bowl mit Zitronen-Tahini | Falafel bowl with lemon tahini | Knusprige Falafel, Quinoa, Ofengemüse, Gurke und Minze in der Mehrwegschale | Crispy falafel, quinoa, roasted vegetables, cucumber and mint in a reusable bowl | lime pita+falafel avocado tomato herb | veg hot | Ak Aj | fav pf=2
    202 | 13.90 | Lachs-Poke mit Mango | Salmon poke with mango | Roher Lachs, Mango, Edamame, Gurke und Sesam auf Reis | Raw salmon, mango, edamame, cucumber and sesame on rice | sky sushi+mango avocado cucumber | fish | Ad Af Ak | pf=2
    203 | 12.90 | Teriyaki-Hähnchen-Bowl | Teriyaki chicken bowl | Glasiertes Hähnchen, Brokkoli, Karotte und Sesamreis | Glazed chicken, broccoli, carrot and sesame rice | apricot rice+chicken broccoli carrot | | Ao Af Ak | pf=2
    204 | 12.50 | Regenbogen-Bowl | Rainbow bowl | Sieben Gemüse, Avocado, Kichererbsen und Cashewdressing | Seven vegetables, avocado, chickpeas and cashew dressing | lime salad+avocado tomato carrot | veg | Ax | pf=2
    205 | 13.50 | Burrito-Bowl mit Rind | Beef burrito bowl | Zupfrind, schwarze Bohnen, Mais, Salsa und Limettenreis | Pulled beef, black beans, corn, salsa and lime rice | rose bento+beans corn chilli | beef hot | Ai Ag | pf=2
    206 | 13.90 | Garnelen-Bowl mit Kokos | Prawn bowl with coconut | Gebratene Garnelen, Ananas, Kokosreis und Koriander | Fried prawns, pineapple, coconut rice and coriander | sky shrimp+coconut pineapple herb | hot | Ab Af | pf=2
    207 | 11.50 | Ofengemüse-Bowl mit Feta | Roast vegetable bowl with feta | Rote Bete, Süßkartoffel, Feta und Walnüsse auf Linsen | Beetroot, sweet potato, feta and walnuts on lentils | apricot salad+sweetPotato cheese herb | veg | Ag Aw Aj | pf=2
    208 | 9.90 | Caesar Salad | Caesar salad | Römersalat, Parmesan, Croûtons und Sardellendressing | Romaine lettuce, parmesan, croutons and anchovy dressing | lime salad lettuce cheese | fish gluten | Ao Ac Ad Ag Aj | pf=2
    209 | 10.90 | Bunter Salat mit Ziegenkäse | Salad with goat’s cheese | Warmer Ziegenkäse, Honig, Birne und Walnüsse | Warm goat’s cheese, honey, pear and walnuts | butter salad+pear honey lettuce | veg | Ag Aw Aj | pf=2
    210 | 9.50 | Tomate-Mozzarella mit Basilikum | Tomato and mozzarella with basil | Ochsenherztomaten von der Reichenau und Büffelmozzarella | Beef tomatoes from Reichenau island and buffalo mozzarella | rose tomato+cheese herb olive | veg | Ag | pf=2
    211 | 8.90 | Wassermelonensalat mit Minze | Watermelon salad with mint | Erfrischend mit Feta, Gurke und Limette | Refreshing, with feta, cucumber and lime | sky melon+cucumber herb lemon | veg | Ag | pf=2 season=0501-0930
    212 | 12.90 | Ramen mit Ei und Pilzen | Ramen with egg and mushrooms | Kräftige Misobrühe, Weizennudeln, Ei und Pak Choi | Rich miso broth, wheat noodles, egg and pak choi | apricot noodles+egg mushroom lettuce | veg egg gluten | Ao Ac Af Ak | pf=2
    213 | 12.50 | Pho mit Rind und Kräutern | Pho with beef and herbs | Zwölf Stunden gekochte Brühe, Reisnudeln und Thaibasilikum | Broth simmered for twelve hours, rice noodles and Thai basil | lime noodles herb lemon | beef | Ad Ai | pf=2
    214 | 11.90 | Gemüsecurry mit Kokosmilch | Vegetable curry with coconut milk | Blumenkohl, Kichererbsen und Spinat, mild gewürzt | Cauliflower, chickpeas and spinach, gently spiced | butter curry coconut ginger | veg | Aj | pf=2
  `,
  pasta: `
    301 | 12.40 | Linguine mit Tomatensugo | Linguine with tomato sugo | Langsam gekochte Tomaten, Knoblauch und Basilikum | Slow-cooked tomatoes, garlic and basil | lime pasta tomato | veg gluten | Ao | fav
    302 | 13.90 | Spaghetti Bolognese | Spaghetti bolognese | Vier Stunden geschmortes Rind mit Rotwein und Parmesan | Beef braised for four hours with red wine and parmesan | apricot pasta tomato cheese | beef gluten | Ao Ag Ai Al |
    303 | 12.90 | Spaghetti Carbonara | Spaghetti carbonara | Eigelb, Pecorino und krosser Speck, ganz ohne Sahne | Egg yolk, pecorino and crisp bacon, no cream | butter pasta+bacon egg cheese | egg gluten | Ao Ac Ag Z3 Z22 |
    304 | 13.50 | Penne all’arrabbiata mit Garnelen | Penne all’arrabbiata with prawns | Scharfe Tomatensoße, Garnelen und Petersilie | Hot tomato sauce, prawns and parsley | rose pasta+shrimp chilli tomato | hot gluten | Ao Ab |
    305 | 13.90 | Tagliatelle mit Steinpilzen | Tagliatelle with porcini | In Butter gebratene Steinpilze, Thymian und Rahm | Porcini fried in butter, thyme and cream | butter pasta+mushroom herb | veg gluten | Ao Ac Ag |
    306 | 11.90 | Käsespätzle mit Röstzwiebeln | Cheese spaetzle with crispy onions | Dreierlei Bergkäse, Schmelzzwiebeln und Schnittlauch | Three mountain cheeses, soft onions and chives | apricot fondue+cheese onion herb | veg egg gluten | Ao Ac Ag | plain fav
    307 | 12.50 | Maultaschen in der Brühe | Swabian ravioli in broth | Drei Maultaschen mit Spinat und Kalbfleisch | Three filled pasta pockets with spinach and veal | lime dumpling+soup carrot herb | beef egg gluten | Ao Ac Ai | plain pc=3
    308 | 12.90 | Gnocchi mit Salbeibutter | Gnocchi with sage butter | Hausgemachte Kartoffelgnocchi, Salbei und Parmesan | Homemade potato gnocchi, sage and parmesan | butter pasta+potato herb butter | veg gluten | Ao Ac Ag | plain
  `,
  pizza: `
    331 | 13.20 | Steinofen-Pizza Peperoni | Stone-baked pizza pepperoni | Würzige Salami, Peperoni und Mozzarella auf 48 Stunden gereiftem Teig | Spicy salami, peppers and mozzarella on dough rested for 48 hours | apricot pizza | hot gluten | Ao Ag Z1 Z3 Z22 | fav
    332 | 9.90 | Pizza Margherita | Pizza margherita | San-Marzano-Tomaten, Fior di Latte und Basilikum | San Marzano tomatoes, fior di latte and basil | rose pizza tomato herb | veg gluten | Ao Ag |
    333 | 12.90 | Pizza Prosciutto e Funghi | Pizza with ham and mushrooms | Gekochter Schinken und frische Champignons | Cooked ham and fresh mushrooms | butter pizza mushroom | gluten | Ao Ag Z1 Z3 Z8 Z22 |
    334 | 13.50 | Pizza Tonno | Pizza with tuna | Thunfisch, rote Zwiebeln und Kapern | Tuna, red onions and capers | sky pizza onion lemon | fish gluten | Ao Ad Ag |
    335 | 12.50 | Pizza Vegetaria | Vegetable pizza | Zucchini, Aubergine, Paprika und Artischocken | Courgette, aubergine, peppers and artichokes | lime pizza+aubergine pepper tomato | veg gluten | Ao Ag |
    336 | 14.50 | Pizza Parma mit Rucola | Parma ham pizza with rocket | Luftgetrockneter Schinken, Rucola und Parmesan | Air-dried ham, rocket and parmesan | apricot pizza cheese herb | gluten | Ao Ag Z22 |
    337 | 13.90 | Pizza Diavola | Pizza diavola | Scharfe Salami, Nduja und Chiliöl | Hot salami, nduja and chilli oil | rose pizza+chilli chilli garlic | hot gluten | Ao Ag Z1 Z3 Z22 |
    338 | 13.90 | Pizza Quattro Formaggi | Four cheese pizza | Mozzarella, Gorgonzola, Bergkäse und Parmesan | Mozzarella, gorgonzola, mountain cheese and parmesan | butter pizza+cheese herb | veg gluten | Ao Ag |
    339 | 11.90 | Flammkuchen Elsässer Art | Alsatian tarte flambée | Hauchdünner Teig, Schmand, Speck und Zwiebeln | Paper-thin dough, sour cream, bacon and onions | apricot flatbread+bacon onion | gluten | Ao Ag Z3 Z22 | plain
    340 | 12.50 | Flammkuchen mit Kürbis und Feta | Tarte flambée with pumpkin and feta | Hokkaidokürbis, Feta und Thymianhonig | Pumpkin, feta and thyme honey | lime flatbread+pumpkin honey herb | veg gluten | Ao Ag | plain season=0901-1231
  `,
  grill: `
    401 | 24.90 | Rumpsteak mit Kräuterbutter | Rump steak with herb butter | 250 Gramm vom Weiderind, rosa gebraten | 250 grams of pasture-raised beef, cooked medium | rose steak butter herb | beef | Ag | min=21
    402 | 12.90 | Hähnchenkeule mit Ofenkartoffel | Chicken leg with baked potato | Über Nacht mariniert, außen kross und innen saftig | Marinated overnight, crisp outside and juicy inside | lime chicken | | Ag Aj | fav
    403 | 9.80 | Rinder-Chili im Topf | Beef chilli | Mit Kidneybohnen, Mais und dunkler Schokolade | With kidney beans, corn and dark chocolate | apricot stew | beef hot | Ai Af | fav plain pf=2
    404 | 16.90 | Spareribs mit Honig-Whisky-Glasur | Spare ribs with honey and whisky glaze | Sechs Stunden geschmort, dann kurz auf die Glut | Braised for six hours, then briefly over the embers | butter roast honey onion | | Aj Af Aq |
    405 | 14.50 | Schaschlik vom Landschwein | Farmhouse pork skewer | Mit Paprika, Zwiebeln und rauchiger Tomatensoße | With peppers, onions and smoky tomato sauce | rose skewer pepper onion | hot | Ai Aj |
    406 | 17.90 | Gebratener Felchen Müllerin | Pan-fried lake whitefish | Fangfrisch vom Bodensee mit Zitronenbutter und Petersilie | Freshly caught in Lake Constance, with lemon butter and parsley | sky friedShrimp+lemon lemon herb | fish | Ao Ad Ag |
    407 | 18.90 | Zwiebelrostbraten | Swabian roast beef with onions | Rinderrücken, Röstzwiebeln und kräftige Jus | Beef loin, crispy onions and rich gravy | apricot steak+onion potato herb | beef gluten | Ao Ag Ai Al |
    408 | 15.90 | Wiener Schnitzel vom Kalb | Viennese veal schnitzel | In Butterschmalz ausgebacken, mit Zitrone und Preiselbeeren | Fried in clarified butter, with lemon and lingonberries | butter flatbread+lemon potato lemon | egg gluten | Ao Ac Ag |
    409 | 14.90 | Gegrillter Halloumi mit Grillgemüse | Grilled halloumi with vegetables | Zucchini, Paprika und Minzjoghurt | Courgette, peppers and mint yoghurt | lime cheese+pepper aubergine herb | veg | Ag |
    410 | 15.50 | Paella mit Meeresfrüchten | Seafood paella | Safranreis, Garnelen, Muscheln und Hähnchen | Saffron rice, prawns, mussels and chicken | butter paella+shrimp lemon peas | hot | Ab An Ad | plain
    411 | 13.90 | Gefüllte Aubergine | Stuffed aubergine | Mit Couscous, Pinienkernen und Joghurt | With couscous, pine nuts and yoghurt | rose aubergine tomato garlic | veg gluten | Ao Ag | plain
    412 | 14.50 | Kartoffelwaffel mit Räucherlachs, Gurke und Schnittlauchschmand | Potato waffle with smoked salmon, cucumber and chive cream | Knusprig gebacken, mit Dill und Zitrone | Baked until crisp, with dill and lemon | apricot waffle lemon | fish | Ao Ac Ad Ag | fav plain
    413 | 8.90 | Currywurst Mitternacht | Midnight currywurst | Bratwurst mit feuriger Currysoße, nur für Nachtschwärmer | Sausage in fiery curry sauce, for night owls only | rose hotDog+fries chilli | hot | Aj Z3 Z8 | plain night=220000-20000
    414 | 11.90 | Mittagstisch: Hackbraten mit Püree | Lunch special: meatloaf with mash | Mit Rahmsoße und Erbsen, montags bis freitags | With cream sauce and peas, Monday to Friday | apricot pie+potato peas carrot | beef | Ao Ac Ag Ai | plain set=2
  `,
  kids: `
    501 | 7.50 | Kinder-Burger mit Pommes | Kids’ burger with fries | Kleiner Burger ganz ohne Grünzeug | A small burger without any greens | butter burger+fries balloon | beef gluten | Ao Ac Ag Ak | plain
    502 | 5.90 | Nudeln mit Tomatensoße | Pasta with tomato sauce | Mild und mit ganz viel Käse | Mild and with lots of cheese | rose pasta balloon | veg gluten | Ao Ag | plain
    503 | 6.90 | Fischstäbchen mit Kartoffelpüree | Fish fingers with mash | Vier Stück vom Seelachs mit Gurkensalat | Four pollock fingers with cucumber salad | sky friedShrimp+potato balloon | fish gluten | Ao Ad Ag | plain pc=4
    504 | 6.50 | Mini-Pizza Gesicht | Smiley mini pizza | Zum Selberbelegen: mit Tomatenaugen und Paprikamund | Top it yourself: tomato eyes and a pepper mouth | apricot pizza+tomato balloon | veg gluten | Ao Ag | plain
    505 | 5.50 | Pfannkuchen mit Apfelmus | Pancake with apple sauce | Goldbraun mit Zimt und Zucker | Golden, with cinnamon and sugar | lime pancakes+apple balloon | veg egg gluten | Ao Ac Ag | plain
    506 | 2.50 | Räuberteller | Pirate’s plate | Ein leerer Teller zum Mitessen, dazu Gemüsesticks | An empty plate for sharing, with vegetable sticks | sky plate+carrot balloon cucumber | veg | | A plain
  `,
  dessert: `
    601 | 6.80 | Vanilleeis mit heißen Himbeeren | Vanilla ice cream with hot raspberries | Drei Kugeln, heiße Himbeeren und Sahne | Three scoops, hot raspberries and whipped cream | butter iceCream | veg egg | Ac Ag | fav A plain
    602 | 5.20 | Erdbeer-Biskuit | Strawberry sponge cake | Mit Vanillecreme und frischen Erdbeeren | With vanilla cream and fresh strawberries | rose cake | veg | Ao Ac Ag | fav plain
    603 | 5.90 | Belgische Waffel mit Kirschen | Belgian waffle with cherries | Warm, mit Sauerkirschen und Vanillesahne | Warm, with sour cherries and vanilla cream | rose waffle cherries | veg egg gluten | Ao Ac Ag | plain
    604 | 5.50 | Karamellpudding | Caramel custard | Nach altem Familienrezept, mit dunklem Karamell | An old family recipe with dark caramel | apricot custard | veg egg | Ac Ag | plain pf=1
    605 | 6.50 | Warmer Apfelstrudel | Warm apple strudel | Boskop, Rosinen und Vanillesoße | Tart apples, raisins and vanilla sauce | butter pie+apple mapleLeaf apple | veg gluten | Ao Ac Ag Al | plain
    606 | 2.90 | Schokocookie | Chocolate chip cookie | Innen noch weich, mit Meersalz | Soft in the middle, with sea salt | apricot cookie chocolate | veg gluten | Ao Ac Ag Af | plain
    607 | 3.50 | Zimt-Donut | Cinnamon doughnut | Frisch ausgebacken und in Zimtzucker gewälzt | Freshly fried and rolled in cinnamon sugar | rose doughnut cookie | veg gluten | Ao Ac Ag | plain
    608 | 3.90 | Blaubeermuffin | Blueberry muffin | Mit Streuseln und ganzen Beeren | With crumble and whole berries | sky cupcake blueberries | veg egg gluten | Ao Ac Ag | plain
    609 | 7.20 | Schokoladenküchlein mit flüssigem Kern | Molten chocolate cake | Zwölf Minuten Vorfreude, dazu eine Kugel Vanilleeis | Worth twelve minutes’ wait, with a scoop of vanilla ice cream | rose chocolate+iceCream cherries | veg egg | Ac Ag Af | A plain
    610 | 4.50 | Eisbecher zum Selberbauen | Build your own sundae | Drei Kugeln nach Deinem Geschmack | Three scoops, just as you like | sky softIce+iceCream strawberry cookie | veg | Ag | x=ice pf=1
    611 | 5.50 | Obstsalat mit Minze | Fruit salad with mint | Was gerade reif ist, frisch geschnitten | Whatever is ripe, freshly cut | lime strawberry+kiwi+orange herb | veg | | plain pf=1
    612 | 4.90 | Mango-Kokos-Reis | Mango and coconut rice | Warmer Milchreis mit Kokosmilch und frischer Mango | Warm rice pudding with coconut milk and fresh mango | butter mango+rice coconut | veg | | plain pf=1
  `,
  cold: `
    701 | 4.90 | Hauslimonade Zitrone-Minze 0,5 l | Homemade lemonade with mint 0.5 l | Frisch gepresst, wenig Zucker, viel Minze | Freshly pressed, little sugar, lots of mint | sky tropicalDrink herb lemon | veg | | fav plain pf=0.25 l=0.5
    702 | 4.20 | Rhabarberschorle 0,5 l | Rhubarb spritzer 0.5 l | Aus Direktsaft von der Reichenau | Made with juice from Reichenau island | rose tropicalDrink strawberry herb | veg | | plain pf=0.25 l=0.5
    703 | 3.90 | Apfelschorle 0,5 l | Apple spritzer 0.5 l | Naturtrüber Saft von Bodenseeäpfeln | Cloudy juice from Lake Constance apples | lime juiceBox+apple apple | veg | | plain pf=0.25 l=0.5
    704 | 3.50 | Cola 0,33 l | Cola 0.33 l | Eiskalt aus der Glasflasche | Ice-cold from a glass bottle | rose cup lemon iceCube | veg | Z2 Z11 | plain pf=0.15 l=0.33 caf=33
    705 | 3.50 | Cola ohne Zucker 0,33 l | Cola zero sugar 0.33 l | Voller Geschmack, kein Zucker | Full taste, no sugar | sky cup iceCube lemon | veg | Z2 Z6 Z7 Z11 | plain pf=0.15 l=0.33 caf=33
    706 | 2.90 | Mineralwasser spritzig 0,5 l | Sparkling water 0.5 l | Aus einer Quelle im Schwarzwald | From a spring in the Black Forest | sky waterDrop+almondMilk lemon | veg | | plain pf=0.25 l=0.5
    707 | 2.90 | Mineralwasser still 0,5 l | Still water 0.5 l | Aus einer Quelle im Schwarzwald | From a spring in the Black Forest | lime waterDrop+almondMilk herb | veg | | plain pf=0.25 l=0.5
    708 | 4.90 | Eistee Pfirsich 0,4 l | Peach iced tea 0.4 l | Kalt gezogener Schwarztee mit weißem Pfirsich | Cold-brewed black tea with white peach | apricot tropicalDrink+peach iceCube | veg | Z11 | plain l=0.4 caf=45
    709 | 5.20 | Mango-Lassi 0,4 l | Mango lassi 0.4 l | Joghurt, reife Mango und Kardamom | Yoghurt, ripe mango and cardamom | butter almondMilk+mango coconut | veg | Ag | plain l=0.4
    710 | 5.50 | Grüner Smoothie 0,4 l | Green smoothie 0.4 l | Spinat, Apfel, Banane und Ingwer | Spinach, apple, banana and ginger | lime cup+kiwi apple ginger | veg | | plain l=0.4
    711 | 4.90 | Bubble Tea Brown Sugar 0,5 l | Brown sugar bubble tea 0.5 l | Milchtee mit warmen Tapiokaperlen | Milk tea with warm tapioca pearls | apricot bubbleTea honey | veg | Ag Z11 | plain l=0.5 caf=60
    712 | 4.50 | Orangensaft frisch gepresst 0,3 l | Fresh orange juice 0.3 l | Fünf Orangen in einem Glas | Five oranges in one glass | butter orange+juiceBox orange | veg | | plain l=0.3
    713 | 3.90 | Club-Limo Maracuja 0,33 l | Passion fruit soda 0.33 l | Prickelnd und herrlich sauer | Fizzy and wonderfully tart | apricot cup+orange pineapple | veg | | plain pf=0.15 l=0.33
    714 | 3.70 | Mate-Brause 0,5 l | Mate soda 0.5 l | Macht munter | Keeps you going | butter mate herb lemon | veg | Z11 | plain pf=0.15 l=0.5 caf=100
  `,
  hot: `
    731 | 2.60 | Espresso | Espresso | Kräftige Mischung aus einer kleinen Rösterei in Konstanz | A strong blend from a small roastery in Konstanz | apricot coffee chocolate | veg | Z11 | x=coffee caf=60
    732 | 3.60 | Cappuccino | Cappuccino | Mit samtigem Milchschaum | With velvety milk foam | butter coffee cookie | veg | Ag Z11 | x=coffee caf=60
    733 | 3.90 | Latte macchiato | Latte macchiato | Drei Schichten, ein Espresso | Three layers, one espresso | rose coffee+cookie chocolate | veg | Ag Z11 | x=coffee caf=60
    734 | 4.20 | Flat White | Flat white | Doppelter Espresso mit feinem Schaum | Double espresso with fine foam | sky coffee+croissant almondMilk | veg | Ag Z11 | x=coffee caf=120
    735 | 3.90 | Heiße Schokolade | Hot chocolate | Aus echter Schokolade, mit Sahne | Made with real chocolate, topped with cream | apricot coffee+chocolate cookie | veg | Ag Af | x=coffee
    736 | 3.40 | Tee im Kännchen | Pot of tea | Earl Grey, Pfefferminze, Kamille oder Früchte | Earl Grey, peppermint, camomile or fruit | lime tea herb lemon | veg | | A x=tea
    737 | 3.90 | Frischer Ingwertee | Fresh ginger tea | Mit Honig und Zitrone | With honey and lemon | butter teapot+ginger lemon honey | veg | | plain
    738 | 4.50 | Chai Latte | Chai latte | Schwarztee, Zimt, Kardamom und heiße Milch | Black tea, cinnamon, cardamom and hot milk | apricot tea honey ginger | veg | Ag Z11 | x=coffee caf=40
  `,
  bar: `
    761 | 4.60 | Seeblick Helles 0,5 l | Seeblick lager 0.5 l | Mild und süffig, gebraut am Bodensee | Smooth and easy, brewed by the lake | butter beer pretzel | veg | Aq | plain pf=0.08 l=0.5 alc=4.9 age=16
    762 | 4.60 | Hefeweizen 0,5 l | Wheat beer 0.5 l | Fruchtig mit feiner Hefe | Fruity with fine yeast | apricot beer lemon pretzel | veg | Ao Aq | plain pf=0.08 l=0.5 alc=5.2 age=16
    763 | 4.20 | Radler naturtrüb 0,5 l | Lemon shandy 0.5 l | Helles mit Hauslimonade | Lager with homemade lemonade | sky beers lemon | veg | Aq | plain pf=0.08 l=0.5 alc=2.5 age=16
    764 | 4.40 | Alkoholfreies Weizen 0,5 l | Alcohol-free wheat beer 0.5 l | Isotonisch und erfrischend | Isotonic and refreshing | lime beer lemon herb | veg | Ao Aq | plain pf=0.08 l=0.5
    765 | 6.90 | Müller-Thurgau vom See 0,2 l | Lake Constance white wine 0.2 l | Trocken, mit Noten von Muskat und grünem Apfel | Dry, with notes of nutmeg and green apple | lime wine grapes pear | veg | Al | A plain l=0.2 alc=12 age=16
    766 | 7.20 | Spätburgunder 0,2 l | Pinot noir 0.2 l | Samtig, mit Kirsche und etwas Rauch | Velvety, with cherry and a little smoke | rose wine grapes cherries | veg | Al | A plain l=0.2 alc=13 age=16
    767 | 24.90 | Winzersekt brut 0,75 l | Sparkling wine brut 0.75 l | Flaschengärung, zum Anstoßen | Bottle-fermented, for a toast | butter sparklingWine grapes star | veg | Al | plain l=0.75 alc=12 age=16
    768 | 8.90 | Aperitif Sonnenuntergang | Sunset spritz | Bitterorange, Sekt und Soda | Bitter orange, sparkling wine and soda | apricot wine+orange iceCube | veg | Al Z2 Z10 | A plain l=0.25 alc=8 age=18
    769 | 9.50 | Gin Tonic mit Gurke | Gin and tonic with cucumber | Gin aus dem Hegau, Tonic und Gurke | Local gin, tonic and cucumber | lime cocktail cucumber iceCube | veg | Z10 | A plain l=0.3 alc=12 age=18
    770 | 9.90 | Mojito | Mojito | Rum, Limette, Minze und brauner Zucker | Rum, lime, mint and brown sugar | sky tropicalDrink+lemon herb iceCube | veg | | A plain l=0.3 alc=11 age=18
    771 | 4.50 | Obstler Williams 2 cl | Pear brandy 2 cl | Aus Birnen vom eigenen Hang | Made with pears from our own hillside | butter pear+wine grapes | veg | | A plain l=0.02 alc=40 age=18 full
  `,
  shop: `
    901 | 7.90 | Bodenseehonig im Glas | Lake Constance honey | Von Bienen, die rund um Singen fliegen | From bees that fly around Singen | butter honey sunflower | veg | | plain kg=0.5
    902 | 5.90 | Erdbeermarmelade | Strawberry jam | In kleinen Töpfen gekocht, 70 % Frucht | Cooked in small pots, 70% fruit | rose jar+strawberry strawberry | veg | | plain kg=0.25
    903 | 6.90 | Burgersoße aus dem Brivola | Brivola burger sauce | Genau die, nach der alle fragen | The one everybody asks for | apricot jar+burger tomato onion | veg egg | Ac Aj | plain l=0.25
    904 | 12.90 | Espressobohnen Hausmischung | House blend espresso beans | Langsam geröstet, mit Noten von Schokolade und Nuss | Slowly roasted, with notes of chocolate and nut | apricot package+coffee chocolate | veg | | plain kg=0.5 full
    905 | 8.90 | Natives Olivenöl | Extra virgin olive oil | Von einer befreundeten Familie auf Kreta | From friends of ours on Crete | lime olive+jar olive herb | veg | | plain l=0.5
    906 | 4.90 | Kekse mit Meersalz | Sea salt cookies | Ein Dutzend in der Dose | A dozen in a tin | butter cookie+package chocolate | veg gluten | Ao Ac Ag | plain pc=12
    907 | 39.00 | Geschenkkorb vom See | Lakeside gift basket | Honig, Marmelade, Sekt und Käse | Honey, jam, sparkling wine and cheese | rose picnicBasket+sparklingWine grapes cheese | | Ag Al | plain age=16 alc=12
    908 | 24.90 | Kochbuch „Brivola zuhause“ | Cookbook “Brivola at home” | 80 Rezepte für die eigene Küche, auf Deutsch | 80 recipes for your own kitchen, in German | | | | plain full
  `,
  tickets: `
    951 | 79.00 | Dinner auf dem See | Dinner on the lake | Vier Gänge an Bord, Abfahrt 18:30 Uhr, Getränke extra | Four courses on board, departure 6:30 pm, drinks not included | sky ship+wine star lemon | | Ao Ac Ad Ag | plain full
    952 | 49.00 | Kochkurs: Pasta wie in Bologna | Cooking class: pasta the Bologna way | Drei Stunden kneten, kochen und zusammen essen | Three hours of kneading, cooking and eating together | butter chef+pasta tomato egg | gluten | Ao Ac Ag | plain full
    953 | 19.00 | Jazz und Brunch am Sonntag | Sunday jazz brunch | Livemusik und Büfett bis 14 Uhr | Live music and buffet until 2 pm | apricot saxophone+pancakes coffee | | Ao Ac Ag | plain full
  `,
  vouchers: `
    981 | 0.00 | Gutschein mit Wunschbetrag | Gift voucher for any amount | Du bestimmst, wie viel Genuss Du verschenkst | You decide how much enjoyment to give | rose gift balloon star | | | plain full
    982 | 25.00 | Gutschein über 25 € | Gift voucher, 25 € | Reicht für einen Burger, Pommes und ein Eis | Enough for a burger, fries and an ice cream | butter gift+burger star | | | plain full
    983 | 50.00 | Gutschein über 50 € | Gift voucher, 50 € | Ein schöner Abend für zwei | A lovely evening for two | sky gift+wine star | | | plain full
    984 | 100.00 | Gutschein über 100 € | Gift voucher, 100 € | Für alle, die gar nicht genug bekommen | For those who can never get enough | apricot gift+party star | | | plain full
  `,
};

/**
 * Runs once on import and keeps the order of the blocks and of the lines within them. The trim is
 * essential: a block starts with a line break and ends with the indentation before the closing
 * backtick, and each of these would otherwise count as a line. A blank line has no cell for the
 * notes, so readDish throws on it, and one left in the middle of a block stops the import. The
 * constant has to stay below sections, which cannot be read before it is initialised; readDish may
 * follow because function declarations are hoisted. Object.entries types its keys as string, hence
 * the cast.
 */
export const menu: Dish[] = Object.entries(sections).flatMap(([section, lines]) =>
  lines
    .trim()
    .split('\n')
    .map((line) => readDish(section as Section, line)),
);

/**
 * Expects all ten cells, that is nine separators, even when the last cells are empty. That is why
 * the line of dish 102 ends with a separator: it has no notes, but without that final stroke there
 * would be only nine cells, notes would be undefined and the call would throw. The section is
 * passed in because the line does not contain it. Nothing else is validated here, neither the
 * section nor whether a number is already taken. Numbers have to be kept unique by hand across all
 * blocks, since they also name the pictures.
 */
export function readDish(section: Section, line: string): Dish {
  // Trimming allows blanks around the separators and turns a cell of nothing but blanks into "".
  // The separator cannot be escaped, so no name or text may contain one. An extra stroke in the
  // German name would push everything after it one cell to the right: the English text would end
  // up as the picture, the words of the picture as tags, the tags as contains and its keys as
  // notes. The real notes would come eleventh and be dropped, all without an error.
  const cells = line.split('|').map((cell) => cell.trim());
  // Cells are told apart by position alone, so this order has to match the lines and the legend
  // above sections. The first seven stay whole strings. That matters for the picture, which also
  // consists of several words but is a single description: dish 101 keeps "butter burger tomato
  // herb" as it is. Dishes 157, 158 and 908 have an empty cell there and get "". The remaining
  // cells are collected in lists because they are all split into words in the same way.
  const [number, price, label_de, label_en, text_de, text_en, picture, ...lists] = cells;
  // Splitting "" by a blank gives an array with one empty string, not an empty array, so without
  // the filter a dish with no additives would contain the key "". The filter also swallows double
  // blanks. For dish 506 the three cells "veg", "" and "A plain" become one tag, an empty list and
  // two notes. Only blanks separate words here, so two tags with a tab between them would stay
  // one. Cells beyond the third are ignored.
  const [tags, contains, notes] = lists.map((cell) => cell.split(' ').filter(Boolean));
  // A note without an equals sign, such as fav or plain, splits into one part, so the map holds
  // its name with the value undefined. Ask for these with has, because get answers the same as for
  // a note that is missing. Values stay strings: dish 761 gives "0.08" for pf, "4.9" for alc and
  // "16" for age, to be converted before calculating or comparing. Ranges stay in one piece and
  // keep their leading zeros, like "0501-0930" for season in dish 211. If a name occurs twice in a
  // line, the later one wins.
  return {
    number: Number(number),
    section,
    price: Number(price),
    label_de,
    label_en,
    text_de,
    text_en,
    picture,
    tags,
    contains,
    notes: new Map(notes.map((note) => note.split('=') as [string, string])),
  };
}
