// Which card lies on which: cards are 90 x 138, turned by `r` degrees, and those of a higher layer lie above.
const width = 90, height = 138;

/// The corners of a card on the table.
function corners({ x, y, r = 0 }) {
  const turn = (-r * Math.PI) / 180, cos = Math.cos(turn), sin = Math.sin(turn);
  return [[-1, -1], [1, -1], [1, 1], [-1, 1]].map(([a, b]) => {
    const dx = (a * width) / 2, dy = (b * height) / 2;
    return [x + dx * cos - dy * sin, y + dx * sin + dy * cos];
  });
}

const area = (points) => Math.abs(points.reduce((sum, [x, y], i) => {
  const [nextX, nextY] = points[(i + 1) % points.length];
  return sum + x * nextY - nextX * y;
}, 0)) / 2;

/// How much of a card the other hides, from 0 to 1.
function hidden(card, other) {
  if (Math.hypot(card.x - other.x, card.y - other.y) > Math.hypot(width, height)) return 0;
  let left = corners(card); // what remains when it is cut along each edge of the other
  const edges = corners(other);
  edges.forEach(([ax, ay], i) => {
    const [bx, by] = edges[(i + 1) % 4];
    const side = ([x, y]) => (bx - ax) * (y - ay) - (by - ay) * (x - ax);
    left = left.flatMap((p, k) => {
      const next = left[(k + 1) % left.length], here = side(p), there = side(next);
      const cut = here / (here - there), border = [p[0] + (next[0] - p[0]) * cut, p[1] + (next[1] - p[1]) * cut];
      return [...(here >= 0 ? [p] : []), ...(here >= 0 !== there >= 0 ? [border] : [])];
    });
  });
  return left.length < 3 ? 0 : area(left) / (width * height);
}

/// For cards from the lowest layer to the highest. on[i]: those that lie on card i. under[i]: all that can't come free
/// before it has left. twin[i]: the card on the other side of the table. A card that hides less than `part` of another
/// doesn't lie on it.
function order(cards, part = 0.02) {
  const on = cards.map((c) => cards.flatMap((o, i) => (o.layer > c.layer && hidden(c, o) > part ? [i] : [])));
  const under = cards.map(() => new Set());
  on.forEach((above, i) => above.forEach((a) => [i, ...under[i]].forEach((c) => under[a].add(c))));
  const twin = cards.map((c) => cards.findIndex((o) => o !== c && o.layer === c.layer && Math.hypot(o.x + c.x, o.y - c.y) < 3));
  return { on, under, twin };
}

module.exports = { corners, hidden, order };
