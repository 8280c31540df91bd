// Puts special cards onto a table so that none waits for something that can't come.

const suits = { red: [0, 1], black: [2, 3] };
const spare = 2; // more cards of a collector's colour than it counts

/// Which card becomes what: fields for each card, or nothing where the kinds don't find their places. `on`, `under` and
/// `twin` tell how the cards lie; `gently`: as few special cards as there may be.
function place(kinds, { on, under, twin }, gently, luck) {
  const wears = on.map(() => undefined), cards = [...on.keys()];
  const helped = []; // a mole, its catcher: none of these may lie under another
  const waiting = []; // can't be played before something else happens
  const free = on.filter((above) => !above.length).length;

  const put = (part, pair, count) => {
    const fits = (i) => !wears[i] && (part.where === 'any' || (part.where === 'under') === on[i].length > 0) &&
      !(pair && helped.some((other) => under[other].has(i) || under[i].has(other)));
    const mixed = luck.shuffled(cards), seen = part.atOnce ? mixed.filter((i) => !on[i].length).slice(0, Math.ceil(count / 3)) : [];
    // Several of a kind like to lie on both sides alike.
    for (const i of [...seen, ...mixed].flatMap((k) => (twin[k] < 0 ? [k] : [k, twin[k]]))) {
      if (!count) return true;
      if (!fits(i)) continue;
      wears[i] = Object.fromEntries(Object.entries(part.fields).map(([key, range]) => [key, luck.between(range)]));
      if (pair) helped.push(i);
      if (part.beside || (pair && part.where === 'free')) waiting.push(i);
      count--;
    }
    return !count;
  };
  for (const { parts } of kinds) {
    let count;
    for (const part of parts) {
      if (part.count) count = gently ? part.count[0] : luck.between(part.count);
      if (!put(part, parts.length > 1, count)) return undefined;
    }
  }

  // The player needs something to begin with, and enough that can be played while all of those wait.
  if (waiting.length * 2 > free) return undefined;
  const open = cards.filter((i) => !waiting.includes(i) && !waiting.some((w) => under[w].has(i)) && !(wears[i] && 't' in wears[i]));
  if (kinds.some(({ parts }) => parts.some((part) => part.beside > open.length))) return undefined;
  return collect(wears, open, luck) ? wears : undefined;
}

/// A collector's colour is there, whatever turns up.
function collect(wears, open, luck) {
  for (const { tu } of wears.filter((w) => w && w.tu)) {
    const plain = luck.shuffled(open.filter((i) => !wears[i])).slice(0, tu + spare);
    if (plain.length < tu + spare) return false;
    for (const i of plain) wears[i] = { t: luck.one(tu % 2 ? suits.black : suits.red), num: luck.below(13) };
  }
  return true;
}

module.exports = { place };
