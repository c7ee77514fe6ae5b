import { item, type VersionItems } from "./item";

export const BETA_4: VersionItems = {
  new: [
    item(
      "🐜 Ameisen — Deine Kolonie sammelt Futter, kämpft gegen Feinde und steigt in Leveln auf.",
      "🐜 Ants — Your colony gathers food, fights its enemies and rises through levels.",
      "🐜 Hormigas — Tu colonia recoge comida, lucha contra enemigos y sube de nivel.",
      "🐜 Fourmis — Ta colonie récolte, combat ses ennemis et monte de niveau.",
      "🐜 Formiche — La tua colonia raccoglie cibo, combatte i nemici e sale di livello.",
    ),
    item(
      "⚔️ Ameisenkrieg — Zwei Kolonien streiten um dasselbe Stück Erde.",
      "⚔️ Ant war — Two colonies fight over the same piece of ground.",
      "⚔️ Guerra de hormigas — Dos colonias se disputan el mismo trozo de tierra.",
      "⚔️ Guerre des fourmis — Deux colonies se disputent le même bout de terre.",
      "⚔️ Guerra di formiche — Due colonie si contendono lo stesso pezzo di terra.",
    ),
    item(
      "🐍 Snake — Der Klassiker mit Tasten oder Wischen, und mit Erfolgen für lange Schlangen.",
      "🐍 Snake — The classic by keys or swipes, with achievements for long snakes.",
      "🐍 Snake — El clásico con teclas o gestos, y logros para serpientes largas.",
      "🐍 Snake — Le classique au clavier ou au doigt, avec des succès pour les longs serpents.",
      "🐍 Snake — Il classico con tasti o gesti, e obiettivi per i serpenti lunghi.",
    ),
    item(
      "⭕ 3 Gewinnt — Drei in einer Reihe, bevor es der andere schafft.",
      "⭕ Tic-tac-toe — Three in a row before the other one gets there.",
      "⭕ Tres en raya — Tres seguidas antes de que lo logre el otro.",
      "⭕ Morpion — Trois d'affilée avant que l'autre n'y arrive.",
      "⭕ Tris — Tre in fila prima che ci riesca l'altro.",
    ),
    item(
      "🔢 2048 — Schieb gleiche Zahlen zusammen, bis die große Kachel entsteht.",
      "🔢 2048 — Push equal numbers together until the big tile appears.",
      "🔢 2048 — Junta números iguales hasta formar la ficha grande.",
      "🔢 2048 — Rassemble les nombres égaux jusqu'à la grande tuile.",
      "🔢 2048 — Unisci i numeri uguali fino alla tessera grande.",
    ),
    item(
      "🧩 Sudoku — Neun Ziffern und etwas Ruhe für zwischendurch.",
      "🧩 Sudoku — Nine digits and a little quiet for a spare moment.",
      "🧩 Sudoku — Nueve cifras y un poco de calma para un rato libre.",
      "🧩 Sudoku — Neuf chiffres et un peu de calme entre deux moments.",
      "🧩 Sudoku — Nove cifre e un po' di calma per una pausa.",
    ),
    item(
      "🧱 Fallende Blöcke — Räum Reihen ab; ein angefangenes Spiel wartet auf dich.",
      "🧱 Falling blocks — Clear the rows; a game you have begun waits for you.",
      "🧱 Bloques — Limpia las filas; la partida empezada te espera.",
      "🧱 Blocs — Vide les rangées ; une partie commencée t'attend.",
      "🧱 Blocchi — Libera le righe; una partita iniziata ti aspetta.",
    ),
    item(
      "🥚 Haustier — Es schlüpft, wächst und freut sich, wenn du dich kümmerst.",
      "🥚 Pet — It hatches, grows, and is glad when you care for it.",
      "🥚 Mascota — Sale del huevo, crece y se alegra cuando la cuidas.",
      "🥚 Compagnon — Il éclot, grandit et se réjouit quand tu t'en occupes.",
      "🥚 Cucciolo — Esce dall'uovo, cresce ed è felice quando te ne prendi cura.",
    ),
    item(
      "🎮 Spielepause — Nach fünf Minuten ohne Eingabe bietet Quillaby ein Spiel an.",
      "🎮 A break — After five minutes without input Quillaby offers a game.",
      "🎮 Un descanso — Tras cinco minutos sin actividad, Quillaby te ofrece un juego.",
      "🎮 Une pause — Après cinq minutes sans activité, Quillaby propose un jeu.",
      "🎮 Una pausa — Dopo cinque minuti di inattività Quillaby propone un gioco.",
    ),
  ],
  fixed: [
    item(
      "🏆 Erfolge im Spiel — Ihre Meldungen verdecken das Spielfeld nicht mehr.",
      "🏆 Achievements in games — Their messages no longer cover the board.",
      "🏆 Logros en los juegos — Sus avisos ya no tapan el tablero.",
      "🏆 Succès en jeu — Leurs messages ne cachent plus le plateau.",
      "🏆 Obiettivi nei giochi — I loro messaggi non coprono più il campo.",
    ),
    item(
      "📱 Querformat — Auf einem gedrehten Telefon steht das Feld neben den Punkten.",
      "📱 Landscape — On a turned phone the board stands beside the score.",
      "📱 Horizontal — Con el móvil girado, el tablero queda junto a la puntuación.",
      "📱 Paysage — Sur un téléphone tourné, le plateau est à côté du score.",
      "📱 Orizzontale — Col telefono girato il campo sta accanto al punteggio.",
    ),
    item(
      "🐾 Level — Jedes Level wird genau einmal gefeiert.",
      "🐾 Levels — Each level is celebrated exactly once.",
      "🐾 Niveles — Cada nivel se celebra exactamente una vez.",
      "🐾 Niveaux — Chaque niveau est fêté une seule fois.",
      "🐾 Livelli — Ogni livello viene festeggiato una volta sola.",
    ),
  ],
};
