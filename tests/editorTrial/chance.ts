/** Chance that can be repeated: the same seed gives the same numbers. */
export function createChance(seed: number) {
  let state = seed;
  const share = (): number => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const below = (count: number) => Math.floor(share() * count);
  const one = <Item>(list: readonly Item[]): Item => list[below(list.length)]!;
  return {
    below,
    one,
    isOf: (probability: number) => share() < probability,
    /** One to `most` of them. */
    some: <Item>(most: number, make: () => Item): Item[] => Array.from({ length: 1 + below(most) }, make),
  };
}

export type Chance = ReturnType<typeof createChance>;
