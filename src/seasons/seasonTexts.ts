import { fill } from "#/lib/text";
import type { SeasonRecord } from "./context";

/** Seasons have names in three languages. */
export const seasonName = ({ name_de, name_en, name_es }: SeasonRecord, lang: string): string =>
  lang === "de" ? name_de : lang === "es" ? name_es : name_en;

/** How many days a season still has, the begun one included. */
export const daysLeft = (endDate: string): number =>
  Math.max(0, Math.ceil((Date.parse(endDate) - Date.now()) / 86_400_000)) || 0;

export const SEASON_REWARD_TEXTS = {
  de: {
    title: "Belohnungen",
    tier: "Stufe",
    from: "ab",
    finalBadge: "Titel",
    join: "Jetzt teilnehmen",
    joinHint: "Du nimmst noch nicht an dieser Season teil.",
    avatarItem: "Item",
    close: "Schließen",
    claimed: "Erhalten",
  },
  en: {
    title: "Rewards",
    tier: "Tier",
    from: "from",
    finalBadge: "Title",
    join: "Join now",
    joinHint: "You're not participating in this season yet.",
    avatarItem: "Item",
    close: "Close",
    claimed: "Claimed",
  },
  es: {
    title: "Recompensas",
    tier: "Etapa",
    from: "desde",
    finalBadge: "Título",
    join: "Participar ahora",
    joinHint: "Aún no participas en esta temporada.",
    avatarItem: "Objeto",
    close: "Cerrar",
    claimed: "Reclamado",
  },
  fr: {
    title: "Récompenses",
    tier: "Niveau",
    from: "dès",
    finalBadge: "Titre",
    join: "Participer maintenant",
    joinHint: "Tu ne participes pas encore à cette saison.",
    avatarItem: "Objet",
    close: "Fermer",
    claimed: "Reçu",
  },
  it: {
    title: "Ricompense",
    tier: "Livello",
    from: "da",
    finalBadge: "Titolo",
    join: "Partecipa ora",
    joinHint: "Non stai ancora partecipando a questa stagione.",
    avatarItem: "Oggetto",
    close: "Chiudi",
    claimed: "Ricevuto",
  },
};

export const SEASON_LIVE_TEXTS = {
  de: "{name} läuft — jetzt teilnehmen",
  en: "{name} is live — join now",
  es: "{name} está activa — participa ahora",
  fr: "{name} est en cours — participe maintenant",
  it: "{name} è attiva — partecipa ora",
};

export const HOME_SEASON_TEXTS = {
  de: {
    eyebrow: "Season",
    participating: (name: string, days: number) =>
      fill("🏆 {name} läuft — noch {days} {unit}. Sammle XP für exklusive Belohnungen!", {
        days,
        unit: days === 1 ? "Tag" : "Tage",
        name,
      }),
    join: "🏆 {name} läuft — steig jetzt ein!",
  },
  en: {
    eyebrow: "Season",
    participating: (name: string, days: number) =>
      fill("🏆 {name} is live — {days} {unit} left. Collect XP for exclusive rewards!", {
        days,
        unit: days === 1 ? "day" : "days",
        name,
      }),
    join: "🏆 {name} is live — join now!",
  },
  es: {
    eyebrow: "Temporada",
    participating: (name: string, days: number) =>
      fill("🏆 {name} está activa — {days} {unit}. ¡Consigue XP para recompensas exclusivas!", {
        days,
        unit: days === 1 ? "día restante" : "días restantes",
        name,
      }),
    join: "🏆 {name} está activa — ¡participa ahora!",
  },
  fr: {
    eyebrow: "Saison",
    participating: (name: string, days: number) =>
      fill(
        "🏆 {name} est en cours — encore {days} {unit}. Récolte de l'XP pour des récompenses exclusives !",
        {
          days,
          unit: days > 1 ? "jours" : "jour",
          name,
        },
      ),
    join: "🏆 {name} est en cours — participe maintenant !",
  },
  it: {
    eyebrow: "Stagione",
    participating: (name: string, days: number) =>
      fill("🏆 {name} è attiva — {days} {unit}. Raccogli XP per ricompense esclusive!", {
        days,
        unit: days === 1 ? "giorno rimanente" : "giorni rimanenti",
        name,
      }),
    join: "🏆 {name} è attiva — partecipa ora!",
  },
};

export const OPT_IN_TEXTS = {
  de: {
    title: "Liebst du Herausforderungen?",
    subtitle: "{name} startet jetzt!",
    description: "Sammle XP, erreiche Stufen und erhalte exklusive Belohnungen!",
    benefits: [
      "Doppelte XP für jeden Eintrag",
      "Einzigartige Geschenke & Avatar-Items",
      "Exklusive Saison-Titel",
      "Spezielle Achievements",
    ],
    yes: "Ja, ich bin dabei!",
    no: "Nein, danke",
    rewards: "Belohnungen",
    joining: "Einen Moment …",
  },
  en: {
    title: "Do you love challenges?",
    subtitle: "{name} starts now!",
    description: "Collect XP, reach tiers and get exclusive rewards!",
    benefits: [
      "Double XP for every entry",
      "Unique gifts & avatar items",
      "Exclusive season titles",
      "Special achievements",
    ],
    yes: "Yes, count me in!",
    no: "No, thanks",
    rewards: "Rewards",
    joining: "One moment …",
  },
  es: {
    title: "¿Te encantan los desafíos?",
    subtitle: "¡{name} comienza ahora!",
    description: "¡Colecciona XP, alcanza niveles y obtén recompensas exclusivas!",
    benefits: [
      "Doble XP por cada entrada",
      "Regalos únicos y artículos de avatar",
      "Títulos de temporada exclusivos",
      "Logros especiales",
    ],
    yes: "¡Sí, participo!",
    no: "No, gracias",
    rewards: "Recompensas",
    joining: "Un momento…",
  },
  fr: {
    title: "Tu aimes les défis ?",
    subtitle: "{name} commence maintenant !",
    description: "Récolte de l'XP, franchis des niveaux et reçois des récompenses exclusives !",
    benefits: [
      "XP doublés pour chaque entrée",
      "Cadeaux uniques et objets pour ton avatar",
      "Titres de saison exclusifs",
      "Succès spéciaux",
    ],
    yes: "Oui, j'en suis !",
    no: "Non, merci",
    rewards: "Récompenses",
    joining: "Un instant…",
  },
  it: {
    title: "Ami le sfide?",
    subtitle: "{name} comincia ora!",
    description: "Raccogli XP, raggiungi i livelli e ottieni ricompense esclusive!",
    benefits: [
      "XP doppi per ogni pagina",
      "Regali unici e oggetti per l'avatar",
      "Titoli di stagione esclusivi",
      "Obiettivi speciali",
    ],
    yes: "Sì, ci sto!",
    no: "No, grazie",
    rewards: "Ricompense",
    joining: "Un momento…",
  },
};

export const SEASON_BAR_TEXTS = {
  de: {
    daysLeft: "Tage übrig",
    dayLeft: "Tag übrig",
    toNextTier: "Noch {points} XP bis Stufe {tier}",
    received: "Belohnung erhalten!",
    finalTier: "Endstufe",
    tier: "Stufe {tier}",
  },
  en: {
    daysLeft: "days left",
    dayLeft: "day left",
    toNextTier: "{points} XP to Tier {tier}",
    received: "Reward Claimed!",
    finalTier: "Final Stage",
    tier: "Tier {tier}",
  },
  es: {
    daysLeft: "días restantes",
    dayLeft: "día restante",
    toNextTier: "{points} XP más para la etapa {tier}",
    received: "¡Recompensa!",
    finalTier: "Etapa final",
    tier: "Etapa {tier}",
  },
  fr: {
    daysLeft: "jours restants",
    dayLeft: "jour restant",
    toNextTier: "Encore {points} XP jusqu'au niveau {tier}",
    received: "Récompense reçue !",
    finalTier: "Niveau final",
    tier: "Niveau {tier}",
  },
  it: {
    daysLeft: "giorni rimanenti",
    dayLeft: "giorno rimanente",
    toNextTier: "Ancora {points} XP al livello {tier}",
    received: "Ricompensa ricevuta!",
    finalTier: "Livello finale",
    tier: "Livello {tier}",
  },
};
