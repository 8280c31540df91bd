/// Chance that repeats itself: the same words, the same numbers.
function chance(...words) {
  let state = 2166136261;
  for (const c of words.join(' ')) state = Math.imul(state ^ c.charCodeAt(0), 16777619);
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
  const below = (n) => Math.floor(next() * n);
  return {
    below,
    between: ([from, to]) => from + below(to - from + 1),
    percent: (p) => next() * 100 < p,
    one: (list) => list[below(list.length)],
    shuffled: (list) => {
      const all = [...list];
      for (let n = all.length; n > 1; n--) {
        const other = below(n);
        [all[n - 1], all[other]] = [all[other], all[n - 1]];
      }
      return all;
    },
  };
}

module.exports = { chance };
