// Puts special cards onto a table so that none waits for something that can't come.

const suits = { red: [0, 1], black: [2, 3] };

/// Which card becomes what: fields for each card, or nothing where the kinds don't find their places. `on` and `under` tell
/// how the cards lie.
function place(kinds, { on, under }, gently, luck) {
  const wears = on.map(() => undefined), waiting = [], paired = [], counting = [];
  const free = on.filter((above) => !above.length).length;
  let blocked = 0; // of the free cards
  let count = 0;
  for (const part of kinds.flatMap((kind) => kind.parts.map((p) => ({ ...p, pair: kind.parts.length > 1 })))) {
    const fits = (i) => !wears[i] && (part.where === 'any' || (part.where === 'under') === on[i].length > 0) &&
      (!part.pair || !paired.some((other) => under[other].has(i) || under[i].has(other)));
    if (part.count) count = gently ? part.count[0] : luck.between(part.count);
    let left = count;
    for (const i of luck.shuffled(on.keys())) {
      if (!left) break;
      if (!fits(i)) continue;
      const waits = part.where === 'free' && part.pair || part.beside > 0;
      if (waits && (blocked + 1) * 2 > free) return undefined; // the player needs something to begin with
      blocked += waits;
      wears[i] = Object.fromEntries(Object.entries(part.fields).map(([key, range]) => [key, luck.between(range)]));
      if (part.pair) paired.push(i);
      if (waits) waiting.push(i);
      if (part.beside) counting.push(part.beside);
      left--;
    }
    if (left) return undefined;
  }
  // What can be played while all of them wait.
  const open = [...on.keys()].filter((i) => !waiting.includes(i) && !waiting.some((w) => under[w].has(i)) && !(wears[i] && 't' in wears[i]));
  if (counting.some((needed) => needed > open.length)) return undefined;
  // A collector's colour is there, whatever turns up.
  for (const collector of wears.filter((w) => w && w.tu)) {
    const plain = luck.shuffled(open.filter((i) => !wears[i]));
    if (plain.length < collector.tu + 2) return undefined;
    for (const i of plain.slice(0, collector.tu + 2)) wears[i] = { t: luck.one(collector.tu % 2 ? suits.black : suits.red), num: luck.below(13) };
  }
  return wears;
}

module.exports = { place };
