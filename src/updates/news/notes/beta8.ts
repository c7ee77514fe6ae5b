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
      "📱 Schreiben zwei Geräte am selben Eintrag, bleiben beide Texte",
      "📱 Both texts stay when two devices write the same entry",
      "📱 Si dos dispositivos escriben la misma entrada, quedan ambos textos",
      "📱 Si deux appareils écrivent la même entrée, les deux textes restent",
      "📱 Se due dispositivi scrivono la stessa pagina, restano entrambi i testi",
    ),
    item(
      "💾 Ein zurückgeholtes Backup bleibt, auch mit iCloud",
      "💾 A restored backup stays, even with iCloud",
      "💾 Una copia restaurada se conserva, también con iCloud",
      "💾 Une sauvegarde restaurée reste, même avec iCloud",
      "💾 Un backup ripristinato resta, anche con iCloud",
    ),
    item(
      "🔒 Die Sperre bleibt, auch wenn der Browser Daten verliert",
      "🔒 The lock stays, even when the browser loses data",
      "🔒 El bloqueo se mantiene aunque el navegador pierda datos",
      "🔒 Le verrou reste, même si le navigateur perd des données",
      "🔒 Il blocco resta, anche se il browser perde dati",
    ),
  ],
};
