import { useCallback, useEffect, useMemo, useRef, useState } from "react";
import { errorName } from "#/lib/errorMessage";
import { readUserSession } from "../session";
import { fetchWishes, sendVote, type ThisWisher, type Vote, type Wish, type WishList } from "./wishService";

const scoreOf = ({ upvotes, downvotes }: Wish) => upvotes - downvotes;
const doneAt = ({ implemented_at, created_at }: Wish) => Date.parse(implemented_at ?? created_at) || 0;

/** What can be voted on, the most wanted first, and what has come true, the newest first. */
export const sortWishes = (wishes: readonly Wish[]) => ({
  open: wishes
    .filter(({ status }) => status === "approved" || status === "planned")
    .sort((a, b) => scoreOf(b) - scoreOf(a)),
  implemented: wishes.filter(({ status }) => status === "implemented").sort((a, b) => doneAt(b) - doneAt(a)),
});

const NO_WISHES: WishList = { wishes: [], votes: {} };

/** Everybody's wishes with this device's votes on them. */
export function useWishes(isOpen: boolean, readWisher: () => Promise<ThisWisher>) {
  const [{ wishes, votes }, setList] = useState(NO_WISHES);
  const [state, setState] = useState<"loading" | "failed" | "ready">("loading");
  const [votingOn, setVotingOn] = useState<Wish["id"] | null>(null);

  const lastLoad = useRef(0);
  const load = useCallback(async () => {
    const thisLoad = ++lastLoad.current;
    setState("loading");
    try {
      const list = await fetchWishes((await readWisher()).deviceHash);
      if (thisLoad !== lastLoad.current) return;
      setList(list);
      setState("ready");
    } catch (error) {
      console.error("Failed to load wishes:", errorName(error));
      if (thisLoad === lastLoad.current) setState("failed");
    }
  }, [readWisher]);
  useEffect(() => {
    if (isOpen) void load();
  }, [isOpen, load]);

  const vote = async (id: Wish["id"], arrow: Vote) => {
    if (votingOn !== null || state === "failed") return;
    setVotingOn(id);
    try {
      const wisher = await readWisher();
      if (!wisher.deviceHash) return;
      const stands = await sendVote(id, arrow, wisher, readUserSession()?.token ?? null);
      setList((list) => {
        const { [id]: _before, ...others } = list.votes;
        return { ...list, votes: stands ? { ...others, [id]: stands } : others };
      });
    } catch (error) {
      console.error("Failed to vote:", errorName(error));
      // Only the answer may have got lost: pressed once more, the arrow would take the vote back.
      return await load();
    } finally {
      setVotingOn(null);
    }
    await load();
  };

  const sorted = useMemo(() => sortWishes(wishes), [wishes]);
  return { ...sorted, votes, state, votingOn, vote, load };
}
