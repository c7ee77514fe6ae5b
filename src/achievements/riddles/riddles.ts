import type { LanguageCode } from "#/lib/text";

export interface RiddleDefinition {
  /** The German solution. */
  id: string;
  day: number;
  /** The solution begins with it in every language, so that all readers collect the same word. */
  letter: string;
  question: Record<LanguageCode, string>;
  hint: Record<LanguageCode, string>;
  /** The word in each language, and how else people write or call it. All count in every language. */
  solutions: Record<LanguageCode, readonly string[]>;
}

export const DAILY_RIDDLES: readonly RiddleDefinition[] = [
  {
    id: "quiz",
    day: 1,
    letter: "Q",
    question: {
      de: "Ich frage dich pausenlos aus,\nobwohl ich jede Antwort längst kenne.\nWas bin ich?",
      en: "I ask you one thing after another,\nthough I have known every answer all along.\nWhat am I?",
      es: "No paro de hacerte preguntas,\naunque ya sé todas las respuestas.\n¿Qué soy?",
      fr: "Je te pose question sur question,\nalors que je connais déjà toutes les réponses.\nQui suis-je ?",
      it: "Ti faccio una domanda dopo l'altra,\nanche se conosco già tutte le risposte.\nChe cosa sono?",
    },
    hint: {
      de: "Im Fernsehen gibt es bei mir Geld, in der Kneipe Ruhm.",
      en: "On television I pay in money, in the pub in glory.",
      es: "En la tele pago con dinero; en el bar, con gloria.",
      fr: "À la télé, je paie en argent ; au bistrot, en gloire.",
      it: "In televisione pago in denaro, al pub in gloria.",
    },
    solutions: { de: ["Quiz"], en: ["quiz"], es: ["quiz"], fr: ["quiz"], it: ["quiz"] },
  },
  {
    id: "universum",
    day: 2,
    letter: "U",
    question: {
      de: "Alles, was du je verloren hast, ist noch in mir.\nTrotzdem werde ich jeden Tag größer.\nWas bin ich?",
      en: "Everything you have ever lost is still inside me,\nand yet I grow larger every day.\nWhat am I?",
      es: "Todo lo que has perdido alguna vez sigue dentro de mí,\ny aun así crezco cada día.\n¿Qué soy?",
      fr: "Tout ce que tu as perdu un jour est encore en moi,\net pourtant je grandis chaque jour.\nQui suis-je ?",
      it: "Tutto ciò che hai perso è ancora dentro di me,\neppure ogni giorno divento più grande.\nChe cosa sono?",
    },
    hint: {
      de: "Schau nachts nach oben. Das ist mein Anfang.",
      en: "Look up at night. That is where I begin.",
      es: "Mira hacia arriba de noche. Ahí empiezo yo.",
      fr: "Lève les yeux la nuit. C'est là que je commence.",
      it: "Di notte guarda in alto. È lì che comincio.",
    },
    solutions: {
      de: ["Universum"],
      en: ["universe"],
      es: ["universo"],
      fr: ["univers"],
      it: ["universo"],
    },
  },
  {
    id: "idee",
    day: 3,
    letter: "I",
    question: {
      de: "Schenk mich weg, und du hast mich immer noch.\nAm liebsten komme ich unter der Dusche.\nWas bin ich?",
      en: "Give me away, and you still have me.\nI like to turn up while you are in the shower.\nWhat am I?",
      es: "Regálame y seguirás teniéndome.\nMe encanta aparecer mientras te duchas.\n¿Qué soy?",
      fr: "Donne-moi, et tu m'as encore.\nJ'aime bien arriver quand tu es sous la douche.\nQui suis-je ?",
      it: "Regalami, e mi avrai ancora.\nMi piace arrivare mentre sei sotto la doccia.\nChe cosa sono?",
    },
    hint: {
      de: "Im Comic leuchtet dann eine Glühbirne.",
      en: "In comics a light bulb goes on.",
      es: "En los cómics se enciende una bombilla.",
      fr: "Dans les BD, une ampoule s'allume.",
      it: "Nei fumetti si accende una lampadina.",
    },
    solutions: {
      de: ["Idee", "Einfall"],
      en: ["idea"],
      es: ["idea"],
      fr: ["idée"],
      it: ["idea"],
    },
  },
  {
    id: "licht",
    day: 4,
    letter: "L",
    question: {
      de: "Ich fülle das ganze Zimmer\nund nehme doch keinen Platz weg.\nWas bin ich?",
      en: "I fill the whole room\nand take up no space at all.\nWhat am I?",
      es: "Lleno toda la habitación\ny no ocupo ningún sitio.\n¿Qué soy?",
      fr: "Je remplis toute la pièce\nsans y prendre la moindre place.\nQui suis-je ?",
      it: "Riempio tutta la stanza\nsenza occupare alcuno spazio.\nChe cosa sono?",
    },
    hint: {
      de: "Wer als Letztes geht, macht mich aus.",
      en: "Whoever leaves last turns me off.",
      es: "Quien sale en último lugar me apaga.",
      fr: "On m'éteint en partant.",
      it: "Chi esce per ultimo mi spegne.",
    },
    solutions: {
      de: ["Licht"],
      en: ["light"],
      es: ["luz"],
      fr: ["lumière"],
      it: ["luce"],
    },
  },
  {
    id: "labyrinth",
    day: 5,
    letter: "L",
    question: {
      de: "Ich habe viele Wege, und fast alle sind falsch.\nWer mich kennt, ist schnell wieder draußen.\nWas bin ich?",
      en: "I have many paths, and nearly all of them are wrong.\nWhoever knows me is soon out again.\nWhat am I?",
      es: "Tengo muchos caminos y casi todos están equivocados.\nQuien me conoce sale enseguida.\n¿Qué soy?",
      fr: "J'ai beaucoup de chemins, et presque tous sont mauvais.\nQui me connaît ressort bien vite.\nQui suis-je ?",
      it: "Ho molte strade, e quasi tutte sono sbagliate.\nChi mi conosce è presto fuori.\nChe cosa sono?",
    },
    hint: {
      de: "In einer alten Sage halfen dort ein Faden und viel Mut.",
      en: "In an old legend, a thread and some courage helped.",
      es: "En una vieja leyenda ayudaron un hilo y mucho valor.",
      fr: "Dans une vieille légende, un fil et du courage ont suffi.",
      it: "In un'antica leggenda bastarono un filo e tanto coraggio.",
    },
    solutions: {
      de: ["Labyrinth", "Irrgarten"],
      en: ["labyrinth", "maze"],
      es: ["laberinto"],
      fr: ["labyrinthe", "dédale"],
      it: ["labirinto", "dedalo"],
    },
  },
  {
    id: "anker",
    day: 6,
    letter: "A",
    question: {
      de: "Wer mich braucht, wirft mich weg.\nWer mich nicht mehr braucht, holt mich zurück.\nWas bin ich?",
      en: "People throw me out when they need me\nand take me back when they don't.\nWhat am I?",
      es: "Quien me necesita me tira.\nQuien ya no me necesita me recoge.\n¿Qué soy?",
      fr: "On me jette quand on a besoin de moi,\non me reprend quand on n'en a plus besoin.\nQui suis-je ?",
      it: "Chi ha bisogno di me mi butta.\nChi non ne ha più bisogno mi riprende.\nChe cosa sono?",
    },
    hint: {
      de: "Ohne mich treibt dein Schiff davon.",
      en: "Without me your ship drifts away.",
      es: "Sin mí, tu barco se va a la deriva.",
      fr: "Sans moi, ton bateau part à la dérive.",
      it: "Senza di me la tua barca va alla deriva.",
    },
    solutions: {
      de: ["Anker"],
      en: ["anchor"],
      es: ["ancla", "áncora"],
      fr: ["ancre"],
      it: ["ancora"],
    },
  },
  {
    id: "bumerang",
    day: 7,
    letter: "B",
    question: {
      de: "Je weiter du mich wegwirfst,\ndesto sicherer sehen wir uns wieder.\nWas bin ich?",
      en: "The better you throw me away,\nthe surer we are to meet again.\nWhat am I?",
      es: "Cuanto mejor me lanzas lejos,\nmás seguro es que volvamos a vernos.\n¿Qué soy?",
      fr: "Mieux tu me lances au loin,\nplus vite tu me revois.\nQui suis-je ?",
      it: "Meglio mi lanci lontano,\npiù è sicuro che ci rivedremo.\nChe cosa sono?",
    },
    hint: {
      de: "Ich bin krumm, aus Holz und in Australien zu Hause.",
      en: "I am bent, made of wood and at home in Australia.",
      es: "Soy curvo, de madera y de Australia.",
      fr: "Je suis courbé, en bois, et je viens d'Australie.",
      it: "Sono curvo, di legno e vengo dall'Australia.",
    },
    solutions: {
      de: ["Bumerang"],
      en: ["boomerang"],
      es: ["bumerán", "búmeran", "bumerang"],
      fr: ["boomerang"],
      it: ["boomerang", "bumerang"],
    },
  },
  {
    id: "yeti",
    day: 8,
    letter: "Y",
    question: {
      de: "Meine Fußspuren kennt die ganze Welt,\nmeine Schuhgröße niemand.\nWer bin ich?",
      en: "The whole world knows my footprints,\nand nobody knows my shoe size.\nWho am I?",
      es: "Todo el mundo conoce mis huellas,\ny nadie sabe qué número calzo.\n¿Quién soy?",
      fr: "Le monde entier connaît mes traces de pas,\net personne ma pointure.\nQui suis-je ?",
      it: "Tutto il mondo conosce le mie impronte,\ne nessuno il mio numero di scarpe.\nChi sono?",
    },
    hint: {
      de: "Ich wohne im Himalaja, ungern fotografiert.",
      en: "I live in the Himalayas, and I am camera-shy.",
      es: "Vivo en el Himalaya y no me gustan las fotos.",
      fr: "J'habite l'Himalaya, et je n'aime pas les photos.",
      it: "Abito sull'Himalaya e non amo le foto.",
    },
    solutions: {
      de: ["Yeti", "Schneemensch"],
      en: ["yeti", "abominable snowman"],
      es: ["yeti", "abominable hombre de las nieves"],
      fr: ["yéti", "abominable homme des neiges"],
      it: ["yeti", "abominevole uomo delle nevi"],
    },
  },
];

export const FINAL_RIDDLE = {
  question: {
    de: "Acht Tage, acht Antworten.\nStell ihre Anfangsbuchstaben in eine Reihe:\nWelches Wort steht da?",
    en: "Eight days, eight answers.\nPut their first letters in a row:\nwhich word do they make?",
    es: "Ocho días, ocho respuestas.\nPon sus iniciales en fila:\n¿qué palabra forman?",
    fr: "Huit jours, huit réponses.\nMets leurs initiales à la suite :\nquel mot forment-elles ?",
    it: "Otto giorni, otto risposte.\nMetti in fila le loro iniziali:\nquale parola formano?",
  },
  hint: {
    de: "Danach lebst du, Abend für Abend: Es ist das Motto dieses Tagebuchs, und sein Name.",
    en: "You live by it, evening after evening: it is this journal's motto, and its name.",
    es: "Es la palabra que te guía, noche tras noche: el lema de este diario, y su nombre.",
    fr: "C'est le mot selon lequel tu vis, soir après soir : la devise de ce journal, et son nom.",
    it: "È la parola secondo cui vivi, sera dopo sera: il motto di questo diario, e il suo nome.",
  },
  solution: "quillaby",
} as const satisfies {
  question: Record<LanguageCode, string>;
  hint: Record<LanguageCode, string>;
  solution: string;
};
