import { inSettingsLanguage } from "./inSettingsLanguage";

export const REMINDER_TEXTS = {
  de: {
    dailyReminderTitle: "Zeit für dein Tagebuch! 📖",
    dailyReminderBody: "Nimm dir einen Moment und halte deine Gedanken fest.",
    eveningReminderTitle: "Abend-Reflexion ✨",
    eveningReminderBody: "Deine Abend-Felder warten auf dich — was war heute dein Highlight?",
  },
  en: {
    dailyReminderTitle: "Time for your journal! 📖",
    dailyReminderBody: "Take a moment to write down your thoughts.",
    eveningReminderTitle: "Evening Reflection ✨",
    eveningReminderBody: "Your evening fields are waiting — what was today's highlight?",
  },
  es: {
    dailyReminderTitle: "¡Es hora de tu diario! 📖",
    dailyReminderBody: "Tómate un momento para anotar tus pensamientos.",
    eveningReminderTitle: "Reflexión de la noche ✨",
    eveningReminderBody: "Tus campos de la noche te esperan: ¿cuál ha sido lo mejor de hoy?",
  },
  fr: {
    dailyReminderTitle: "C'est l'heure de ton journal ! 📖",
    dailyReminderBody: "Prends un moment pour noter tes pensées.",
    eveningReminderTitle: "Réflexion du soir ✨",
    eveningReminderBody: "Tes champs du soir t'attendent : quel a été le meilleur moment de ta journée ?",
  },
  it: {
    dailyReminderTitle: "È l'ora del tuo diario! 📖",
    dailyReminderBody: "Prenditi un momento per annotare i tuoi pensieri.",
    eveningReminderTitle: "Riflessione della sera ✨",
    eveningReminderBody: "I tuoi campi della sera ti aspettano: qual è stato il momento più bello di oggi?",
  },
};

export const reminderTexts = () => inSettingsLanguage(REMINDER_TEXTS);
