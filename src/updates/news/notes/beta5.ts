import { item, type VersionItems } from "./item";

export const BETA_5: VersionItems = {
  new: [
    item(
      "👤 Kontomenü — Oben rechts auf der Startseite liegt alles rund um dein Konto.",
      "👤 Account menu — All about your account is at the top right of the home page.",
      "👤 Menú de cuenta — Todo sobre tu cuenta, arriba a la derecha en la página de inicio.",
      "👤 Menu du compte — Tout ton compte se trouve en haut à droite de la page d'accueil.",
      "👤 Menu account — Tutto sul tuo account è in alto a destra nella pagina iniziale.",
    ),
    item(
      "🧑‍🎨 Avatar — Zeichne dich selbst: Gesicht, Haare, Kleidung und Begleiter.",
      "🧑‍🎨 Avatar — Draw yourself: face, hair, clothes and companions.",
      "🧑‍🎨 Avatar — Dibújate: cara, pelo, ropa y compañeros.",
      "🧑‍🎨 Avatar — Dessine-toi : visage, cheveux, vêtements et compagnons.",
      "🧑‍🎨 Avatar — Disegna il tuo ritratto: viso, capelli, vestiti e compagni.",
    ),
    item(
      "🎟️ Codes — Manches für den Avatar gibt es nur mit einem Code.",
      "🎟️ Codes — Some things for the avatar come only by a code.",
      "🎟️ Códigos — Algunas cosas del avatar solo llegan con un código.",
      "🎟️ Codes — Certains objets de l'avatar ne s'obtiennent qu'avec un code.",
      "🎟️ Codici — Alcune cose per l'avatar arrivano solo con un codice.",
    ),
    item(
      "🪪 Profil — Eine Seite zeigt dein Gesicht, deine Titel und deinen Rang.",
      "🪪 Profile — One page shows your face, your titles and your rank.",
      "🪪 Perfil — Una página muestra tu cara, tus títulos y tu rango.",
      "🪪 Profil — Une page montre ton visage, tes titres et ton rang.",
      "🪪 Profilo — Una pagina mostra il tuo viso, i tuoi titoli e il tuo grado.",
    ),
    item(
      "🌐 Globus — Dreh die Erde und sieh, wo deine Einträge entstanden sind.",
      "🌐 Globe — Turn the earth and see where your entries were written.",
      "🌐 Globo — Gira la Tierra y mira dónde nacieron tus entradas.",
      "🌐 Globe — Fais tourner la Terre et vois où tes entrées sont nées.",
      "🌐 Globo — Gira la Terra e guarda dove sono nate le tue pagine.",
    ),
    item(
      "📊 Statistik — Wörter, Stimmungen, beste Wochen und Monate in klaren Bildern.",
      "📊 Statistics — Words, moods, best weeks and months in clear pictures.",
      "📊 Estadísticas — Palabras, ánimos, mejores semanas y meses en gráficos claros.",
      "📊 Statistiques — Mots, humeurs, meilleures semaines et mois en images claires.",
      "📊 Statistiche — Parole, umori, settimane e mesi migliori in immagini chiare.",
    ),
  ],
  changed: [
    item(
      "😊 Stimmungsknöpfe — Jede Stimmung zeigt ihre eigene Farbe, sobald du sie wählst.",
      "😊 Mood buttons — Each mood shows a color of its own once you choose it.",
      "😊 Botones de ánimo — Cada ánimo muestra su propio color al elegirlo.",
      "😊 Boutons d'humeur — Chaque humeur prend sa propre couleur quand tu la choisis.",
      "😊 Pulsanti dell'umore — Ogni umore mostra il suo colore quando lo scegli.",
    ),
    item(
      "⚙️ Einstellungen — Aufgeräumt nach Themen, und jede Änderung gilt sofort.",
      "⚙️ Settings — Sorted by subject, and every change holds at once.",
      "⚙️ Ajustes — Ordenados por temas, y cada cambio vale al momento.",
      "⚙️ Réglages — Rangés par sujets, et chaque changement s'applique aussitôt.",
      "⚙️ Impostazioni — Ordinate per argomento, e ogni modifica vale subito.",
    ),
    item(
      "🌫️ Leisere Worte — Daten und Hinweise treten zurück, dein Text steht vorn.",
      "🌫️ Quieter words — Dates and hints step back, your text stands in front.",
      "🌫️ Palabras discretas — Fechas y avisos se apartan; tu texto va delante.",
      "🌫️ Mots discrets — Dates et conseils s'effacent, ton texte passe devant.",
      "🌫️ Parole discrete — Date e suggerimenti si ritirano, il tuo testo sta davanti.",
    ),
    item(
      "✏️ Neuer Eintrag — Der Cursor steht gleich im Titel, du kannst sofort schreiben.",
      "✏️ New entry — The caret stands in the title, so you can write at once.",
      "✏️ Nueva entrada — El cursor ya está en el título: escribe enseguida.",
      "✏️ Nouvelle entrée — Le curseur est déjà dans le titre, écris tout de suite.",
      "✏️ Nuova pagina — Il cursore è già nel titolo, puoi scrivere subito.",
    ),
  ],
};
