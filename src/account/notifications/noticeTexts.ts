export const NOTIFICATION_WELCOME_TEXTS = {
  de: {
    title: "🔔 Neues Benachrichtigungssystem!",
    message: "Ab jetzt siehst du hier wichtige Updates, Erfolge und Neuigkeiten. Viel Spaß!",
  },
  en: {
    title: "🔔 New Notification System!",
    message: "From now on you'll see important updates, achievements and news here. Enjoy!",
  },
  es: {
    title: "🔔 ¡Nuevo sistema de notificaciones!",
    message:
      "A partir de ahora verás aquí actualizaciones importantes, logros y novedades. ¡Que lo disfrutes!",
  },
  fr: {
    title: "🔔 Nouveau système de notifications !",
    message:
      "Désormais, tu verras ici les mises à jour importantes, les succès et les nouveautés. Profites-en !",
  },
  it: {
    title: "🔔 Nuovo sistema di notifiche!",
    message: "Da ora vedrai qui gli aggiornamenti importanti, gli obiettivi e le novità. Buon divertimento!",
  },
};

export const NOTIFICATION_BELL_TEXTS = {
  de: {
    name: "Benachrichtigungen",
    unread: "neue",
    noNotifications: "Keine Benachrichtigungen",
    markAllRead: "Alle als gelesen markieren",
    clearAll: "Alle löschen",
    more: "Mehr anzeigen...",
  },
  en: {
    name: "Notifications",
    unread: "new",
    noNotifications: "No notifications",
    markAllRead: "Mark all as read",
    clearAll: "Clear all",
    more: "Show more...",
  },
  es: {
    name: "Notificaciones",
    unread: "sin leer",
    noNotifications: "Sin notificaciones",
    markAllRead: "Marcar todo como leído",
    clearAll: "Borrar todo",
    more: "Mostrar más...",
  },
  fr: {
    name: "Notifications",
    unread: "à lire",
    noNotifications: "Aucune notification",
    markAllRead: "Tout marquer comme lu",
    clearAll: "Tout effacer",
    more: "Afficher plus...",
  },
  it: {
    name: "Notifiche",
    unread: "da leggere",
    noNotifications: "Nessuna notifica",
    markAllRead: "Segna tutto come letto",
    clearAll: "Cancella tutto",
    more: "Mostra altro...",
  },
};
