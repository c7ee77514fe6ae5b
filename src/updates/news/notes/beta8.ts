import { item, type VersionItems } from "./item";

export const BETA_8: VersionItems = {
  new: [
    item(
      "☀️ Helles Theme — Ein eigener Look für den Tag, freundlich und klar.",
      "☀️ Light theme — A look of its own for the day, friendly and clear.",
      "☀️ Tema claro — Un aspecto propio para el día, amable y nítido.",
      "☀️ Thème clair — Un style rien que pour le jour, doux et net.",
      "☀️ Tema chiaro — Un aspetto tutto per il giorno, gentile e nitido.",
    ),
    item(
      "🏵️ Seasons — Vier im Jahr: Wer mitmacht, sammelt Punkte und holt sich Belohnungen.",
      "🏵️ Seasons — Four a year: take part, gather points and claim rewards.",
      "🏵️ Temporadas — Cuatro al año: participa, suma puntos y recoge recompensas.",
      "🏵️ Saisons — Quatre par an : participe, gagne des points et des récompenses.",
      "🏵️ Stagioni — Quattro all'anno: partecipa, raccogli punti e ricompense.",
    ),
    item(
      "📜 Quests — Kleine Aufgaben für Tag und Woche bringen dir Quillets.",
      "📜 Quests — Small tasks for the day and the week bring you Quillets.",
      "📜 Misiones — Pequeñas tareas diarias y semanales te dan Quillets.",
      "📜 Quêtes — De petites tâches du jour et de la semaine te rapportent des Quillets.",
      "📜 Missioni — Piccoli compiti del giorno e della settimana ti portano Quillets.",
    ),
    item(
      "🛍️ Shop — Tausch deine Quillets gegen Kleidung und Begleiter für den Avatar.",
      "🛍️ Shop — Trade your Quillets for your avatar's clothes and companions.",
      "🛍️ Tienda — Cambia tus Quillets por ropa y compañeros para el avatar.",
      "🛍️ Boutique — Échange tes Quillets contre des vêtements et compagnons d'avatar.",
      "🛍️ Negozio — Scambia i tuoi Quillets con vestiti e compagni per l'avatar.",
    ),
    item(
      "📈 Ranglisten — Sieh deinen Platz weltweit, im Land und in der Season, wenn du magst.",
      "📈 Leaderboards — See your place worldwide, in your country and season, if you like.",
      "📈 Clasificaciones — Mira tu puesto mundial, nacional y de temporada, si quieres.",
      "📈 Classements — Vois ta place dans le monde, ton pays et la saison, si tu veux.",
      "📈 Classifiche — Guarda il tuo posto nel mondo, nel paese e nella stagione, se vuoi.",
    ),
  ],
  improved: [
    item(
      "🎉 Neuigkeiten — Was sich geändert hat, kannst du gleich hier ausprobieren.",
      "🎉 News — What has changed can be tried right here.",
      "🎉 Novedades — Lo que ha cambiado se puede probar aquí mismo.",
      "🎉 Nouveautés — Ce qui a changé s'essaie directement ici.",
      "🎉 Novità — Ciò che è cambiato si può provare proprio qui.",
    ),
    item(
      "🩹 Bekannte Fehler — Eine ehrliche Liste sagt, was noch klemmt und was gelöst ist.",
      "🩹 Known issues — An honest list says what still goes wrong and what is solved.",
      "🩹 Problemas conocidos — Una lista honesta dice qué falla aún y qué está resuelto.",
      "🩹 Problèmes connus — Une liste honnête dit ce qui coince encore et ce qui est réglé.",
      "🩹 Problemi noti — Un elenco onesto dice cosa non va ancora e cosa è risolto.",
    ),
    item(
      "⬇️ Updates am Desktop — Eine kleine Karte zeigt, wie weit der Download ist.",
      "⬇️ Desktop updates — A small card shows how far the download has come.",
      "⬇️ Actualizaciones — En el escritorio, una tarjeta muestra el avance de la descarga.",
      "⬇️ Mises à jour — Sur ordinateur, une petite carte montre l'avancée du téléchargement.",
      "⬇️ Aggiornamenti — Sul desktop una piccola scheda mostra a che punto è lo scaricamento.",
    ),
  ],
  fixes: [
    item(
      "🪟 Angemeldet bleiben, wenn ein anderes Fenster sich sperrt",
      "🪟 Staying signed in when another window locks",
      "🪟 La sesión se mantiene cuando otra ventana se bloquea",
      "🪟 Rester connecté quand une autre fenêtre se verrouille",
      "🪟 Accesso mantenuto quando un'altra finestra si blocca",
    ),
    item(
      "🎟️ Alle Avatar-Codes bringen, was sie versprechen",
      "🎟️ Every avatar code brings what it promises",
      "🎟️ Todos los códigos de avatar dan lo que prometen",
      "🎟️ Chaque code d'avatar donne ce qu'il promet",
      "🎟️ Ogni codice per l'avatar porta ciò che promette",
    ),
    item(
      "📐 Die Wunschliste passt auf kleine Telefone",
      "📐 The wishlist fits small phones",
      "📐 La lista de deseos cabe en móviles pequeños",
      "📐 La liste de souhaits tient sur les petits téléphones",
      "📐 La lista dei desideri sta nei telefoni piccoli",
    ),
  ],
};
