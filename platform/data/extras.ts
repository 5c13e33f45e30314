/** A choice of the guest: number at the point of sale, names, price, and what sets it apart. */
type Option = [number: number, de: string, en: string, price?: number, more?: OptionMore];

interface OptionMore {
  /** Charged only for orders that leave the house. */
  deposit?: number;
  /** To be chosen with it, such as its size. */
  subs?: Option[];
  /** Offered only in that product range. */
  only?: string;
}

export interface ExtraGroup {
  de: string;
  en: string;
  max: number;
  /** The guest has to choose as many as there may be. */
  forced: boolean;
  options: Option[];
}

const choose = (de: string, en: string, max: number, options: Option[]): ExtraGroup => ({
  de,
  en,
  max,
  forced: true,
  options,
});
const mayAdd = (de: string, en: string, max: number, options: Option[]): ExtraGroup => ({
  ...choose(de, en, max, options),
  forced: false,
});

const cutlery = mayAdd('Für unterwegs', 'To go', 1, [
  [9001, 'Besteck aus Holz', 'Wooden cutlery', 0.3, { only: 'B' }],
]);
const sizes = (small: number): Option[] => [
  [9101, 'klein', 'small', small],
  [9102, 'groß', 'large', small + 1],
];
const cheeses: Option[] = [
  [9011, 'Cheddar', 'Cheddar', 1.5],
  [9012, 'Allgäuer Bergkäse', 'Allgäu mountain cheese', 1.8],
];
const avocado: Option = [9013, 'Avocado', 'Avocado', 2];
const bacon: Option = [9014, 'Knuspriger Speck', 'Crispy bacon', 2];

const toppings = mayAdd('Toppings', 'Toppings', 3, [
  [9021, 'Halloumi vom Grill', 'Grilled halloumi', 2.5],
  [9022, 'Hummus extra', 'Extra hummus', 1.5],
  avocado,
  [9023, 'Gegrilltes Hähnchen', 'Grilled chicken', 3.5],
  [9024, 'Räucherlachs', 'Smoked salmon', 4],
  [9025, 'Gerösteter Sesam', 'Toasted sesame', 0.5],
  [9026, 'Granatapfelkerne', 'Pomegranate seeds', 0.8],
]);

export const extras: Record<string, ExtraGroup[]> = {
  breakfast: [
    mayAdd('Dazu', 'On the side', 4, [
      [9031, 'Extra Brötchen', 'Extra roll', 0.9],
      [9032, 'Landei', 'Farm egg', 1.5],
      avocado,
      bacon,
    ]),
  ],
  burger: [
    choose('Dein Brötchen', 'Your bun', 1, [
      [9041, 'Briochebrötchen', 'Brioche bun'],
      [9042, 'Vollkornbrötchen', 'Wholegrain bun'],
      [9043, 'Glutenfreies Brötchen', 'Gluten-free bun', 1],
    ]),
    mayAdd('Toppings', 'Toppings', 5, [
      ...cheeses,
      bacon,
      avocado,
      [9044, 'Spiegelei', 'Fried egg', 1.5],
      [9045, 'Röstzwiebeln', 'Crispy onions', 0.5],
      [9046, 'Jalapeños', 'Jalapeños', 0.8],
      [9047, 'Zweites Patty', 'Second patty', 4],
    ]),
    mayAdd('Als Menü', 'Make it a meal', 2, [
      [152, 'Pommes frites', 'French fries', 0, { subs: sizes(2.9) }],
      [
        151,
        'Süßkartoffel-Pommes',
        'Sweet potato fries',
        3.5,
        {
          subs: [[9048, 'mit Limettenmayo', 'with lime mayo', 0.5]],
        },
      ],
      [704, 'Cola 0,33 l', 'Cola 0.33 l', 2.9, { deposit: 0.15 }],
    ]),
    cutlery,
  ],
  meal: [
    choose('Dabei', 'Included', 1, [[152, 'Pommes frites', 'French fries', 2]]),
    mayAdd('Soßen', 'Sauces', 2, [
      [9051, 'Ketchup', 'Ketchup', 0.5],
      [9052, 'Mayonnaise', 'Mayonnaise', 0.5],
      [158, 'Trüffelmayo', 'Truffle mayo', 1.2],
    ]),
  ],
  wrap: [mayAdd('Extra drauf', 'Add more', 3, [...cheeses, avocado, bacon]), cutlery],
  bowls: [
    choose('Deine Basis', 'Your base', 1, [
      [9061, 'Quinoa', 'Quinoa'],
      [9062, 'Sesamreis', 'Sesame rice'],
      [9063, 'Blattsalat', 'Leaf salad'],
    ]),
    toppings,
    cutlery,
  ],
  pasta: [
    choose('Deine Nudeln', 'Your pasta', 1, [
      [9071, 'Wie beschrieben', 'As described'],
      [9072, 'Vollkorn', 'Wholegrain'],
      [9073, 'Glutenfrei', 'Gluten-free', 1.5],
    ]),
    mayAdd('Dazu', 'On top', 2, [
      [9074, 'Parmesan', 'Parmesan', 1],
      [9075, 'Burrata', 'Burrata', 3.5],
      [9076, 'Chiliöl', 'Chilli oil'],
    ]),
  ],
  pizza: [
    mayAdd('Extra Belag', 'Extra toppings', 6, [
      [9081, 'Mozzarella', 'Mozzarella', 1.5],
      [9082, 'Champignons', 'Mushrooms', 1.2],
      [9083, 'Oliven', 'Olives', 1.2],
      [9084, 'Paprika', 'Peppers', 1],
      [9085, 'Scharfe Salami', 'Hot salami', 2],
      [9086, 'Parmaschinken', 'Parma ham', 2.8],
      [9087, 'Rucola', 'Rocket', 1],
      [9046, 'Jalapeños', 'Jalapeños', 0.8],
    ]),
    mayAdd('Dein Teig', 'Your dough', 1, [[9088, 'Glutenfreier Boden', 'Gluten-free base', 2.5]]),
  ],
  grill: [
    choose('Zwei Beilagen', 'Two sides', 2, [
      [9091, 'Ofenkartoffel', 'Baked potato'],
      [152, 'Pommes frites', 'French fries'],
      [9092, 'Kartoffelsalat', 'Potato salad'],
      [9093, 'Grillgemüse', 'Grilled vegetables'],
      [154, 'Krautsalat', 'Coleslaw'],
      [151, 'Süßkartoffel-Pommes', 'Sweet potato fries', 1],
    ]),
    mayAdd('Soßen', 'Sauces', 2, [
      [9094, 'Pfefferrahm', 'Pepper cream', 1.5],
      [9095, 'Kräuterbutter', 'Herb butter', 1],
      [9096, 'Chimichurri', 'Chimichurri', 1],
    ]),
  ],
  ice: [
    choose('Drei Kugeln', 'Three scoops', 3, [
      [9111, 'Vanille', 'Vanilla'],
      [9112, 'Schokolade', 'Chocolate'],
      [9113, 'Erdbeere', 'Strawberry'],
      [9114, 'Pistazie', 'Pistachio', 0.3],
      [9115, 'Zitrone', 'Lemon'],
      [9116, 'Salzkaramell', 'Salted caramel', 0.3],
      [9117, 'Joghurt', 'Yoghurt'],
    ]),
    mayAdd('Obendrauf', 'On top', 3, [
      [9118, 'Schlagsahne', 'Whipped cream', 0.8],
      [9119, 'Schokosoße', 'Chocolate sauce', 0.6],
      [9120, 'Krokant', 'Brittle', 0.5],
    ]),
  ],
  coffee: [
    mayAdd('Deine Milch', 'Your milk', 1, [
      [9121, 'Hafermilch', 'Oat milk', 0.5],
      [9122, 'Laktosefreie Milch', 'Lactose-free milk', 0.3],
    ]),
    mayAdd('Dazu', 'Add', 2, [
      [9123, 'Extra Espresso', 'Extra shot of espresso', 1],
      [
        9124,
        'Sirup',
        'Syrup',
        0,
        {
          subs: [
            [9125, 'Vanille', 'Vanilla', 0.5],
            [9126, 'Haselnuss', 'Hazelnut', 0.5],
            [9127, 'Karamell', 'Caramel', 0.5],
          ],
        },
      ],
    ]),
  ],
  tea: [
    choose('Deine Sorte', 'Your tea', 1, [
      [9131, 'Earl Grey', 'Earl Grey'],
      [9132, 'Pfefferminze', 'Peppermint'],
      [9133, 'Kamille', 'Camomile'],
      [9134, 'Früchte', 'Fruit'],
    ]),
  ],
};
