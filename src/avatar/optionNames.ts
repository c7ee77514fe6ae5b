import { pick } from "#/lib/text";

/**
 * The order is fixed, as `optionName` takes the four apart by position. A row with a text too few
 * or too many doesn't compile, but two swapped ones do, since all are strings: with the second and
 * third of "Light" exchanged, Spanish readers would get "Clair" and French ones "Claro". English
 * has no place here because it is the key. Another language needs a new position in this type, a
 * text in each row and a name in the destructuring below.
 */
type Names = readonly [de: string, es: string, fr: string, it: string];

/** The names of the catalogue's tables in the other languages, by their English ones. */
const NAMES: Record<string, Names> = {
  Light: ["Hell", "Claro", "Clair", "Chiaro"],
  Fair: ["Zart", "Suave", "Doux", "Delicato"],
  Medium: ["Mittel", "Medio", "Moyen", "Medio"],
  Tan: ["Gebräunt", "Bronceado", "Hâlé", "Abbronzato"],
  Deep: ["Dunkel", "Oscuro", "Foncé", "Scuro"],

  Blonde: ["Blond", "Rubio", "Blond", "Biondo"],
  Brown: ["Braun", "Marrón", "Marron", "Marrone"],
  Black: ["Schwarz", "Negro", "Noir", "Nero"],
  Red: ["Rot", "Rojo", "Roux", "Rosso"],
  Pink: ["Rosa", "Rosa", "Rose", "Rosa"],
  Blue: ["Blau", "Azul", "Bleu", "Blu"],
  Purple: ["Lila", "Morado", "Violet", "Viola"],
  Green: ["Grün", "Verde", "Vert", "Verde"],
  Gray: ["Grau", "Gris", "Gris", "Grigio"],
  Amber: ["Bernstein", "Ámbar", "Ambre", "Ambra"],
  Hazel: ["Haselnuss", "Avellana", "Noisette", "Nocciola"],

  "Long Wavy": ["Lang gewellt", "Largo ondulado", "Long ondulé", "Lungo mosso"],
  "Long Straight": ["Lang glatt", "Largo liso", "Long lisse", "Lungo liscio"],
  "Side Braid": ["Seitenzopf", "Trenza lateral", "Tresse sur le côté", "Treccia laterale"],
  "Double Braid": ["Zwei Zöpfe", "Dos trenzas", "Deux tresses", "Due trecce"],
  "Top Bun": ["Hoher Dutt", "Moño alto", "Chignon haut", "Chignon alto"],
  "Double Bun": ["Zwei Dutts", "Dos moños", "Deux chignons", "Due chignon"],
  "High Ponytail": ["Hoher Pferdeschwanz", "Coleta alta", "Queue haute", "Coda alta"],
  "Side Ponytail": ["Seitlicher Pferdeschwanz", "Coleta lateral", "Queue sur le côté", "Coda laterale"],
  "Wavy Bob": ["Welliger Bob", "Bob ondulado", "Carré ondulé", "Caschetto mosso"],
  "Straight Bob": ["Glatter Bob", "Bob liso", "Carré lisse", "Caschetto liscio"],
  "Short Bob": ["Kurzer Bob", "Bob corto", "Carré court", "Caschetto corto"],
  "Pixie with Bangs": ["Pixie mit Pony", "Pixie con flequillo", "Pixie à frange", "Pixie con frangia"],
  "Messy Bun": ["Lockerer Dutt", "Moño informal", "Chignon flou", "Chignon morbido"],
  "Half Up": ["Halb hoch", "Semirrecogido", "Demi-queue", "Semiraccolto"],
  "Wild Curly": ["Wilde Locken", "Rizos rebeldes", "Boucles folles", "Ricci ribelli"],
  "Short Spiky": ["Kurz stachelig", "Corto de punta", "Court hérissé", "Corto a punte"],
  "Buzz Cut": ["Raspelkurz", "Rapado", "Coupe rasée", "Rasato"],
  "Side Part": ["Seitenscheitel", "Raya al lado", "Raie sur le côté", "Riga laterale"],
  "Messy Short": ["Kurz verwuschelt", "Corto despeinado", "Court ébouriffé", "Corto spettinato"],
  "Slicked Back": ["Zurückgekämmt", "Hacia atrás", "Plaqué en arrière", "All'indietro"],
  "Curly Short": ["Kurze Locken", "Rizos cortos", "Boucles courtes", "Ricci corti"],
  Undercut: ["Undercut", "Undercut", "Undercut", "Undercut"],
  Mohawk: ["Irokese", "Cresta", "Crête", "Mohicano"],
  Bald: ["Glatze", "Calvo", "Chauve", "Calvo"],

  Normal: ["Normal", "Normal", "Normal", "Normale"],
  Happy: ["Fröhlich", "Feliz", "Joyeux", "Felice"],
  Sparkle: ["Funkelnd", "Brillante", "Brillant", "Brillante"],
  Cute: ["Süß", "Tierno", "Mignon", "Tenero"],
  Smile: ["Lächeln", "Sonrisa", "Sourire", "Sorriso"],
  Playful: ["Frech", "Travieso", "Espiègle", "Giocoso"],

  Casual: ["Lässig", "Informal", "Relax", "Casual"],
  Dress: ["Kleid", "Vestido", "Robe", "Vestito"],
  Hoodie: ["Hoodie", "Sudadera", "Sweat à capuche", "Felpa"],
  "Beta Legend Hoodie": [
    "Beta-Legenden-Hoodie",
    "Sudadera leyenda beta",
    "Sweat légende bêta",
    "Felpa leggenda beta",
  ],
  "Dino Sweater": ["Dino-Pullover", "Jersey dino", "Pull dino", "Maglione dino"],
  "Rainbow Dino Sweater (Brix Special)": [
    "Regenbogen-Dino-Pullover (Brix-Spezial)",
    "Jersey dino arcoíris (especial Brix)",
    "Pull dino arc-en-ciel (spécial Brix)",
    "Maglione dino arcobaleno (speciale Brix)",
  ],
  "Christmas Sweater 🎄": [
    "Weihnachts-Pulli 🎄",
    "Jersey navideño 🎄",
    "Pull de Noël 🎄",
    "Maglione di Natale 🎄",
  ],
  "Sparkle Hoodie ✨": [
    "Funkel-Hoodie ✨",
    "Sudadera brillante ✨",
    "Sweat scintillant ✨",
    "Felpa brillante ✨",
  ],
  "Sudoku Legend Sweater 👑": [
    "Sudoku-Legenden-Pullover 👑",
    "Jersey leyenda del sudoku 👑",
    "Pull légende du sudoku 👑",
    "Maglione leggenda del sudoku 👑",
  ],
  "Yin-Yang Sweater ☯\uFE0F": [
    "Yin-Yang-Pullover ☯\uFE0F",
    "Jersey yin-yang ☯\uFE0F",
    "Pull yin-yang ☯\uFE0F",
    "Maglione yin-yang ☯\uFE0F",
  ],
  "Raccoon Hoodie 🦝": [
    "Waschbär-Hoodie 🦝",
    "Sudadera de mapache 🦝",
    "Sweat raton laveur 🦝",
    "Felpa procione 🦝",
  ],
  "Sunset Hoodie 🌇": [
    "Sunset-Hoodie 🌇",
    "Sudadera atardecer 🌇",
    "Sweat coucher de soleil 🌇",
    "Felpa tramonto 🌇",
  ],
  "Forest Hoodie 🌲": ["Wald-Hoodie 🌲", "Sudadera bosque 🌲", "Sweat forêt 🌲", "Felpa bosco 🌲"],
  "Midnight Hoodie 🌙": [
    "Nacht-Hoodie 🌙",
    "Sudadera medianoche 🌙",
    "Sweat minuit 🌙",
    "Felpa mezzanotte 🌙",
  ],
  "Heart Hoodie 💜": ["Herz-Hoodie 💜", "Sudadera corazón 💜", "Sweat cœur 💜", "Felpa cuore 💜"],
  "Cozy Sweater 🧶": ["Kuschel-Pulli 🧶", "Jersey acogedor 🧶", "Pull douillet 🧶", "Maglione morbido 🧶"],
  "Striped Pullover ⛵": ["Ringel-Pulli ⛵", "Jersey de rayas ⛵", "Marinière ⛵", "Maglione a righe ⛵"],
  "Ocean Hoodie 🌊": ["Ozean-Hoodie 🌊", "Sudadera océano 🌊", "Sweat océan 🌊", "Felpa oceano 🌊"],
  "Lava Hoodie 🌋": ["Lava-Hoodie 🌋", "Sudadera lava 🌋", "Sweat lave 🌋", "Felpa lava 🌋"],
  "Sakura Cardigan 🌸": [
    "Sakura-Cardigan 🌸",
    "Cárdigan sakura 🌸",
    "Cardigan sakura 🌸",
    "Cardigan sakura 🌸",
  ],

  "Blonde Wavy": ["Blonde Wellen", "Ondas rubias", "Ondulations blondes", "Onde bionde"],
  "Pink Mermaid": ["Rosa Meerjungfrau", "Sirena rosa", "Sirène rose", "Sirena rosa"],
  "Cute Braid": ["Süßer Zopf", "Trenza tierna", "Jolie tresse", "Treccia carina"],
  "Cool Purple": ["Cooles Lila", "Morado genial", "Violet cool", "Viola alla moda"],
  "Wild Curls": ["Wilde Locken", "Rizos rebeldes", "Boucles folles", "Ricci ribelli"],
  "Casual Guy": ["Lässiger Typ", "Chico informal", "Gars relax", "Tipo casual"],
  "Cool Dude": ["Cooler Typ", "Tipo genial", "Mec cool", "Tipo alla moda"],
  Gentleman: ["Gentleman", "Caballero", "Gentleman", "Gentiluomo"],
  Sporty: ["Sportlich", "Deportista", "Sportif", "Sportivo"],
};

/** A name of the catalogue as the reader says it. */
export function optionName(lang: string, name: string): string {
  // Has to come before the row is taken apart, because destructuring undefined would throw, and
  // the cast below silences the compiler about it. Asking for an own key also keeps out names that
  // each object inherits, such as "constructor", which would yield a function and not a row. The
  // match is exact, so "bald" is returned as it is, while "Bald" finds its row and hands `pick`
  // the texts de "Glatze", en "Bald", es "Calvo", fr "Chauve" and it "Calvo".
  if (!Object.hasOwn(NAMES, name)) return name;
  const [de, es, fr, it] = NAMES[name] as Names;
  return pick(lang, { de, en: name, es, fr, it });
}
