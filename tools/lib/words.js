// What the tables that people write have in common: words on a line, values by name, and sums.

/// Words are parted by blanks, but "these words", {a + b} and [red blue] stay whole.
function words(text, where) {
  const found = [];
  let word = '', open = ''; // the brackets and the quote that the word stands in
  for (const c of text + ' ') {
    if (c === '"' && (!open || open === c)) open = open ? '' : c;
    else if (open !== '"' && '{['.includes(c)) open += c;
    else if (open !== '"' && '}]'.includes(c)) open = open.slice(0, -1);
    if (/\s/.test(c) && !open) {
      if (word) found.push(word);
      word = '';
    } else word += c;
  }
  if (open) throw where(`${{ '"': 'a quote', '{': 'a brace', '[': 'a bracket' }[open[0]]} is not closed: ${word.trim()}`);
  return found;
}

/// The lines of a text that say something: { row, line }. Notes begin with #.
const rows = (text) => text.split('\n').map((row, i) => ({ row: row.trim(), line: i + 1 })).filter(({ row }) => row && !row.startsWith('#'));
/// The same of a table of single words, { cells, line }; there a note may stand behind them.
const table = (text) => rows(text).map(({ row, line }) => ({ cells: row.replace(/\s+#.*/, '').split(/\s+/), line }));

const functions = Object.fromEntries(Object.getOwnPropertyNames(Math).map((n) => [n.toLowerCase(), Math[n]]));

const compiled = new Map(); // the same sum stands in hundreds of layouts and drawings

/// What a text comes to, with the names of `all` and those of `scope`, which go before them. A mistake calls it `said`.
function calculate(text, all, scope, where, said = text) {
  let value;
  try {
    if (!compiled.has(text)) compiled.set(text, new Function('all', 'scope', `with (all) with (scope) return (${text})`));
    value = compiled.get(text)(all, scope);
  } catch (e) {
    throw where(`${said}: ${e.message}`);
  }
  if (value === undefined || Number.isNaN(value)) throw where(`${said} comes to nothing`);
  return value;
}

/// What a sum comes to, with the names of `scope` and the functions of Math.
function sum(text, scope, where) {
  if (/^-?\d+(\.\d+)?$/.test(text)) return +text;
  const value = calculate(text, functions, scope, where);
  return typeof value === 'number' ? +value.toFixed(3) : value;
}

/// Replaces the {sums} in a text by what they come to.
const fill = (text, scope, where) => text.replace(/\{([^{}]*)\}/g, (_, inside) => sum(inside, scope, where));

/// "there is no piece 'buton'; there is 'button'"
function unknown(kind, name, known) {
  const distance = (a, b) => {
    let row = Array.from({ length: b.length + 1 }, (_, i) => i);
    for (let i = 1; i <= a.length; i++) {
      row = row.reduce((next, up, j) => [...next, j ? Math.min(up + 1, next[j - 1] + 1, row[j - 1] + (a[i - 1] !== b[j - 1])) : i], []);
    }
    return row[b.length];
  };
  const near = [...known].map((k) => [distance(name, k), k]).filter(([d, k]) => d <= Math.max(1, k.length / 2.5) || k.includes(name))
    .sort((a, b) => a[0] - b[0]).slice(0, 5).map(([, k]) => k);
  return `there is no ${kind} '${name}'${near.length ? `; there is ${near.join(', ')}` : ''}`;
}

module.exports = { words, rows, table, functions, calculate, sum, fill, unknown };
