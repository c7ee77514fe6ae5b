import { useEffect, useRef, useState } from "react";
import { linkToBoard } from "#/account/boardAccount";
import { readUserSession, useUserSession } from "#/account/session";
import { api } from "#/bridge/api";
import { answerWithin } from "#/lib/answerWithin";
import { errorName } from "#/lib/errorMessage";
import { ANSWER_WITHIN_MS } from "#/platform/backend";
import { getSeasonIdentity } from "../seasonIdentity";
import { type BoardPoints, isOnBoard, reportPoints } from "./ownPlace";
import type { RegistrationTexts } from "./registrationTexts";

export type Step = "intro" | "link-account" | "username" | "country" | "confirm";

const CHECK_AFTER_MS = 500;
export const SHORTEST_NAME = 3;
const LONGEST_NAME = 20;

/** What the service said about a name. */
interface NameAnswer {
  name: string;
  is: "available" | "taken" | "unchecked";
}

const NO_POINTS: BoardPoints = { xp: 0, achievement_points: 0 };

/** Refusals that have a text of their own; the others come in the service's words, failures on the way in none. */
function refusalText(error: string | undefined, texts: RegistrationTexts): string {
  if (!error || /network|fetch|load failed|request failed|timed? ?out|abort/i.test(error)) return texts.error;
  return /already taken/i.test(error) ? texts.accountUsernameTaken : error;
}

/** Joins the boards, step by step: as the signed-in account, or as this device. */
export function useRegistration(
  points: BoardPoints | undefined,
  texts: RegistrationTexts,
  onComplete: () => void,
) {
  const { isLoggedIn, user } = useUserSession();
  const account = isLoggedIn && user?.username ? user : null;
  const [step, setStep] = useState<Step>("intro");
  const [name, setName] = useState("");
  const [suggested, setSuggested] = useState("");
  const [answer, setAnswer] = useState<NameAnswer>();
  const [country, setCountry] = useState("DE");
  const [links, setLinks] = useState(true);
  const [usesAccountName, setUsesAccountName] = useState(true);
  const [alternatives, setAlternatives] = useState<readonly string[] | null>(null);
  const [isRegistering, setRegistering] = useState(false);
  const [error, setError] = useState("");
  /** A name that somebody typed or chose isn't replaced by a suggestion that comes later. */
  const isChosen = useRef(false);

  const choose = (chosen: string) => {
    isChosen.current = true;
    setName(chosen);
  };

  useEffect(() => {
    let isLate = false;
    void api()
      .leaderboard.suggestUsername()
      .then((first) => {
        if (isLate) return;
        setSuggested((before) => before || first);
        if (!isChosen.current) setName(first);
      })
      .catch(() => undefined);
    return () => {
      isLate = true;
    };
  }, []);

  const [checks, setChecks] = useState(0);
  useEffect(() => {
    if (name.length < SHORTEST_NAME) return;
    let isLate = false;
    const check = async () => {
      const found = await answerWithin(ANSWER_WITHIN_MS, api().leaderboard.checkUsername(name)).catch(() => ({
        available: false,
        suggestion: undefined,
        error: "No answer",
      }));
      if (isLate) return;
      setAnswer({ name, is: found.error ? "unchecked" : found.available ? "available" : "taken" });
      if (!found.available && found.suggestion) setSuggested(found.suggestion);
    };
    const timer = setTimeout(() => void check(), CHECK_AFTER_MS);
    return () => {
      isLate = true;
      clearTimeout(timer);
    };
  }, [name, checks]);

  const fail = (text: string) => {
    setError(text);
    setRegistering(false);
  };

  /** The first answer may have got lost on its way: then the place is there already. */
  const failUnlessThere = async (text: string) => {
    if (await isOnBoard()) onComplete();
    else fail(text);
  };

  const submitAsAccount = async () => {
    if (!readUserSession()) return fail(texts.error);
    const known = points ?? NO_POINTS;
    const { body } = await linkToBoard({ leaderboard_username: name, country, ...known });
    if (body?.success) {
      // The place stands, also when the points come later.
      if (points) await reportPoints(points).catch(() => undefined);
      onComplete();
    } else if (body?.error === "username_taken") {
      setAlternatives(body.suggestions ?? []);
      setStep("link-account");
      setRegistering(false);
    } else await failUnlessThere(body?.message || texts.error);
  };

  const submitLeaderboardRegistration = async () => {
    setRegistering(true);
    setError("");
    try {
      if (account && links) return await submitAsAccount();
      // Who has been in a season before goes on in it under the new name.
      const season_identity = await getSeasonIdentity();
      const made = await answerWithin(
        ANSWER_WITHIN_MS,
        api().leaderboard.register({
          username: name,
          country,
          ...(points ?? NO_POINTS),
          ...(season_identity ? { season_identity } : {}),
        }),
      );
      if (made.success) onComplete();
      else await failUnlessThere(refusalText(made.error, texts));
    } catch (thrown) {
      console.error("Failed to link to leaderboard:", errorName(thrown));
      await failUnlessThere(texts.error).catch(() => fail(texts.error));
    }
  };

  const status = name.length < SHORTEST_NAME ? undefined : answer?.name === name ? answer.is : "testing";
  return {
    account,
    step,
    goTo: setStep,
    name,
    /** Only letters, digits, "_" and "-" can be typed. */
    typeName: (typed: string) => choose(typed.replace(/[^A-Za-z0-9_-]/g, "").slice(0, LONGEST_NAME)),
    suggested,
    takeSuggestion: () => choose(suggested),
    status,
    checkAgain: () => {
      setAnswer(undefined);
      setChecks(checks + 1);
    },
    country,
    setCountry,
    choice: !links ? null : usesAccountName ? ("account" as const) : ("other" as const),
    useAccountName: () => {
      setLinks(true);
      setUsesAccountName(true);
      if (account) choose(account.username);
    },
    useDifferentName: () => {
      setLinks(true);
      setUsesAccountName(false);
      if (usesAccountName) choose(suggested);
    },
    /** Names that are free in place of the taken one; nothing before one was refused. */
    alternatives,
    takeAlternative: (free: string) => {
      choose(free);
      setUsesAccountName(false);
      setAlternatives(null);
    },
    skipLink: () => {
      setLinks(false);
      if (usesAccountName) choose(suggested);
      setStep("username");
    },
    leaveLinkStep: () => {
      if (account && links && usesAccountName) choose(account.username);
      setStep("country");
    },
    isRegistering,
    error,
    submitLeaderboardRegistration,
  };
}

export type Registration = ReturnType<typeof useRegistration>;
