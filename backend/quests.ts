import { localDayKey, monthKey, weekStart } from "../src/lib/dates";
import type { LanguageCode } from "../src/lib/text";
import { accountOf } from "./accounts";
import type { BackendData } from "./data";
import { purseOf } from "./purse";
import { type Route, SUCCESS, textField } from "./route";

interface QuestState {
  /** The day, week or month that the rest belongs to. */
  period: string;
  count: number;
  claimed: boolean;
}

declare module "./data" {
  interface BackendTables {
    /** By the account's id, then by the quest's. */
    quests?: Record<string, Record<string, QuestState>>;
  }
}

/** Name and description. */
type QuestTexts = readonly [name: string, description: string];

interface Quest {
  questType: keyof typeof PERIODS;
  action: "entry" | "feedback_or_wish";
  targetCount: number;
  rewardAmount: number;
  texts: Record<LanguageCode, QuestTexts>;
}

const PERIODS = { daily: localDayKey, weekly: weekStart, monthly: monthKey };

const QUESTS: Record<string, Quest> = {
  daily_entry: {
    questType: "daily",
    action: "entry",
    targetCount: 1,
    rewardAmount: 5,
    texts: {
      de: ["Ein Abend, ein Eintrag", "Schreibe heute einen Eintrag"],
      en: ["One evening, one entry", "Write an entry today"],
      es: ["Una noche, una entrada", "Escribe hoy una entrada"],
      fr: ["Un soir, une entrée", "Écris une entrée aujourd'hui"],
      it: ["Una sera, una pagina", "Scrivi una pagina oggi"],
    },
  },
  weekly_entries: {
    questType: "weekly",
    action: "entry",
    targetCount: 4,
    rewardAmount: 20,
    texts: {
      de: ["Gute Woche", "Schreibe in dieser Woche vier Einträge"],
      en: ["A good week", "Write four entries this week"],
      es: ["Una buena semana", "Escribe cuatro entradas esta semana"],
      fr: ["Une bonne semaine", "Écris quatre entrées cette semaine"],
      it: ["Una buona settimana", "Scrivi quattro pagine questa settimana"],
    },
  },
  monthly_entries: {
    questType: "monthly",
    action: "entry",
    targetCount: 15,
    rewardAmount: 75,
    texts: {
      de: ["Ein Monat voller Momente", "Schreibe in diesem Monat fünfzehn Einträge"],
      en: ["A month of moments", "Write fifteen entries this month"],
      es: ["Un mes de momentos", "Escribe quince entradas este mes"],
      fr: ["Un mois de moments", "Écris quinze entrées ce mois-ci"],
      it: ["Un mese di momenti", "Scrivi quindici pagine questo mese"],
    },
  },
  monthly_voice: {
    questType: "monthly",
    action: "feedback_or_wish",
    targetCount: 1,
    rewardAmount: 15,
    texts: {
      de: ["Deine Stimme zählt", "Schicke uns ein Feedback oder einen Wunsch"],
      en: ["Your voice counts", "Send us feedback or a wish"],
      es: ["Tu voz cuenta", "Envíanos un comentario o un deseo"],
      fr: ["Ta voix compte", "Envoie-nous un avis ou un souhait"],
      it: ["La tua voce conta", "Inviaci un feedback o un desiderio"],
    },
  },
};

/** What the account has done for a quest in the current period, to read and to change. */
function stateOf({ tables }: BackendData, account: string, questId: string): QuestState {
  tables.quests ??= {};
  const states = (tables.quests[account] ??= {});
  const period = PERIODS[QUESTS[questId]!.questType](new Date());
  if (states[questId]?.period !== period) states[questId] = { period, count: 0, claimed: false };
  return states[questId]!;
}

const isClaimable = (questId: string, { count, claimed }: QuestState) =>
  !claimed && count >= QUESTS[questId]!.targetCount;

export const QUEST_ROUTES: Record<string, Route> = {
  "GET /quests": ({ data, token, query }) => {
    const { id } = accountOf(data, token);
    const lang = query.get("lang") ?? "";
    const quests = Object.entries(QUESTS).map(
      ([questId, { texts, questType, targetCount, rewardAmount }]) => {
        const [name, description] = Object.hasOwn(texts, lang) ? texts[lang as keyof typeof texts] : texts.en;
        return { questId, questType, name, description, targetCount, rewardAmount };
      },
    );
    const states = quests.map(({ questId }) => ({ questId, state: stateOf(data, id, questId) }));
    return {
      body: {
        success: true,
        quests,
        progress: states.map(({ questId, state: { count, claimed } }) => ({
          questId,
          currentCount: count,
          isClaimed: claimed,
        })),
        hasClaimable: states.some(({ questId, state }) => isClaimable(questId, state)),
      },
    };
  },

  "POST /quests/track": async ({ data, token, body }) => {
    const { id } = accountOf(data, token);
    const action = textField(body, "actionType");
    for (const questId of Object.keys(QUESTS)) {
      if (QUESTS[questId]!.action === action) stateOf(data, id, questId).count += 1;
    }
    await data.save();
    return SUCCESS;
  },

  // Nothing waits between the look and the payment: of two requests at once one is paid.
  "POST /quests/claim": async ({ data, token, body }) => {
    const { id } = accountOf(data, token);
    const questId = textField(body, "questId");
    if (!Object.hasOwn(QUESTS, questId)) return { body: { success: false, error: "quest_not_found" } };
    const state = stateOf(data, id, questId);
    if (!isClaimable(questId, state)) {
      return { body: { success: false, error: state.claimed ? "already_claimed" : "not_complete" } };
    }
    const { rewardAmount: amountEarned } = QUESTS[questId]!;
    const purse = purseOf(data, id);
    state.claimed = true;
    purse.quillets += amountEarned;
    const newBalance = purse.quillets;
    await data.save();
    return { body: { success: true, amountEarned, newBalance } };
  },
};
