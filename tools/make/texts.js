// resources/texts: what the player reads, in every language. Writes a table for the game itself and one for each
// feature, and the constants that the code asks for them by. resources/texts/README.md tells how the texts are written.
const fs = require('fs');
const path = require('path');
const { job, filesBelow, mistake, root } = require('../lib/job');
const { rows } = require('../lib/words');

const folder = 'resources/texts';
const languageFile = `${folder}/languages.txt`;
const wordFile = `${folder}/whole_words.txt`;
const scrambling = 0x6b; // every byte of a table is XORed with it
const wordBorder = '\u200b';

const source = (file) => ({ file, text: fs.readFileSync(path.join(root, file), 'utf8') });
const sources = () => filesBelow(folder, '.txt').filter((f) => f !== languageFile && f !== wordFile).map(source);

/// The languages in the order of their numbers: { code, locales, blanks, thousands, group, name }; group is how many
/// figures stand between two signs, but for the last three.
function readLanguages() {
  const languages = [];
  for (const { row, line } of rows(source(languageFile).text)) {
    const [, number, locales, blanks, sign, group, name] = /^(\d+)\s+(\S+)\s+(blanks|none)\s+10?(?<sign>[,._])(00|000)\k<sign>000\s+(\S.*)$/.exec(row) || [];
    if (!name) throw mistake(languageFile, line, "a line holds a number, locales, 'blanks' or 'none', a million, and the language's own name");
    if (+number !== languages.length) throw mistake(languageFile, line, `expected language ${languages.length} here`);
    languages.push({ code: locales.split(',')[0], locales: locales.split(','), blanks: blanks === 'blanks', thousands: sign === '_' ? '\u00a0' : sign, group: group.length, name });
  }
  if (languages.length !== 30) throw mistake(languageFile, 1, `there are 30 languages, not ${languages.length}`);
  return languages;
}

/// How many texts a table can hold.
const sizeOf = (table) => (table ? 200 : 750);

/// The tables by name ('' for the game's own, else the feature's), each a list of { id, constant, words, file, line };
/// words holds a text for each language that has one, by its code.
function readTexts(languages = readLanguages(), files = sources()) {
  const codes = new Set(languages.map((l) => l.code));
  const tables = new Map([['', []]]);
  for (const { file, text: content } of files) {
    const feature = file.startsWith(`${folder}/features/`) ? path.basename(file, '.txt') : '';
    if (!tables.has(feature)) tables.set(feature, []);
    const texts = tables.get(feature), size = sizeOf(feature);
    for (const { row, line } of rows(content)) {
      const [, key, rest] = /^(\S+)\s*(.*)$/.exec(row);
      if (/^\d+$/.test(key)) {
        if (+key >= size) throw mistake(file, line, `the table's last number is ${size - 1}`);
        if (!/^[a-z][a-z0-9_]*$/.test(rest)) throw mistake(file, line, `'${rest}' can't be a constant`);
        const twin = texts.find((t) => t.id === +key || t.constant === rest);
        if (twin) throw mistake(file, line, `already used: ${twin.id} ${twin.constant} (${twin.file}:${twin.line})`);
        texts.push({ id: +key, constant: rest, words: {}, file, line });
      } else {
        const text = texts.at(-1);
        if (!codes.has(key)) throw mistake(file, line, `no language '${key}'; there are: ${[...codes].join(' ')}`);
        if (!text || text.file !== file) throw mistake(file, line, 'a number and a constant come first');
        if (text.words[key]) throw mistake(file, line, `a second text in '${key}'`);
        if (rest.includes('\t')) throw mistake(file, line, 'a tab ends a cell of the table: use blanks');
        if (rest) text.words[key] = rest;
      }
    }
  }
  for (const text of [...tables.values()].flat()) if (!text.words.en) throw mistake(text.file, text.line, 'the English text is missing');
  return tables;
}

// Small words that lean on the one before them, and one that leans on the next: a line neither begins nor ends with them.
const leansBack = /^([的了着过個个吗嗎吧呢喇啦咗嘅矣仔]|\p{Script=Hiragana}{1,2})$/u;
const leansForward = /ការ$/;

/// What no line may cut: what will be filled in, "this" in Cantonese, Japanese words after their polite first sign, and the
/// words that the dictionary takes for several.
const whole = (() => {
  const words = rows(source(wordFile).text).flatMap(({ row }) => row.split(/\s+/));
  return new RegExp(`(${['%[ds]', '呢\\p{L}', 'お\\p{Script=Han}+', ...words.sort((a, b) => b.length - a.length)].join('|')})`, 'u');
})();

/// Marks where a line may end, in a language that shows no blanks between words: after each, but not before a sign that
/// closes a sentence, nor beside a number.
function withWordBorders(text, code) {
  const words = new Intl.Segmenter(code.replace('_', '-'), { granularity: 'word' });
  const pieces = text.split(whole).flatMap((part, i) => (i % 2 ? part : [...words.segment(part)].map((s) => s.segment)));
  const leans = (before, piece) => (leansBack.test(piece) && !/\p{Po}$/u.test(before)) || leansForward.test(before);
  const besideNumber = (before, piece) => (/^(\d|%d)/.test(piece) && /[^\s\p{Po}\p{Script=Hiragana}]$/u.test(before)) || /(\d|%d) ?$/.test(before);
  const together = (before, piece) => /^[\p{Pe}\p{Pf}\p{Po}\s#]/u.test(piece.replace(/^%[ds]/, '')) || /[\p{Ps}#]$/u.test(before) || besideNumber(before, piece) || leans(before, piece);
  return pieces.reduce((all, piece) => all + (together(all, piece) ? '' : wordBorder) + piece) + wordBorder;
}

/// No line begins with a sign (French has a blank before it), nor ends with a number or a word of one letter.
function withFirmBlanks(text, code) {
  const firm = text.replace(/ (?=[!?:;])/g, '\u00a0');
  return code === 'en' ? firm : firm.replace(/(?<![^\s])(\p{L}|\d+|%d) /gu, '$1\u00a0');
}

function cell(text, language) {
  const words = text.words[language.code];
  if (!words) return text.words.en;
  if (language.blanks) return withFirmBlanks(words, language.code);
  return /^[ -~]*$/.test(words) ? words : withWordBorders(words, language.code);
}

function table(texts, languages) {
  const lines = Array(Math.max(0, ...texts.map((t) => t.id + 1))).fill('');
  for (const text of texts) lines[text.id] = languages.map((l) => cell(text, l)).join('\t');
  return Buffer.from(`\ufeff${lines.map((l) => `${l}\n`).join('')}`).map((b) => b ^ scrambling);
}

/// The constants of one file.
function textHeader(file, texts, feature) {
  const table = feature && `, "functor_${feature}.csv"`;
  const constants = texts.sort((a, b) => a.id - b.id).map((t) => `inline constexpr Words ${t.constant}{${t.id}${table}}; // ${t.words.en}\n`);
  return `// Made from ${file}.\n#pragma once\n\n#include "shell/Words.h"\n\nnamespace txt${feature && `::${feature}`} {\n${constants.join('')}}\n`;
}

const allTexts = (parts) => `// All texts. Who includes this is compiled anew whenever one is added.
#pragma once

namespace txt {
inline constexpr unsigned char scrambling = ${scrambling}; // every byte of a table is XORed with it
/// Languages written without blanks carry this invisible sign wherever a line may end.
inline constexpr char word_border[] = "\\u200b";
} // namespace txt

${parts.map((p) => `#include "made/texts/${p}.h"\n`).join('')}`;

function languageHeader(languages) {
  const locales = languages.flatMap((l, i) => l.locales.map((code) => `    {"${code}", ${i}},\n`));
  return `// Made from ${languageFile}.
#pragma once

#include <string_view>

namespace languages {
inline constexpr int count = ${languages.length};
inline constexpr struct {
    std::string_view name; // as its own speakers write it
    bool blanks;           // between words
    std::string_view thousands; // the sign between them
    int group;             // so many figures from one sign to the next; three behind the last
} all[count] = {
${languages.map((l) => `    {"${l.name}", ${l.blanks}, "${l.thousands}", ${l.group}},\n`).join('')}};
inline constexpr struct {
    std::string_view code;
    int language;
} locales[] = {
${locales.join('')}};

/// The language for a locale as a system names it: "pt_BR.UTF-8", "zh-Hant-TW". English where there is none.
constexpr int forLocale(std::string_view locale) {
    int best = 0;
    size_t length = 0;
    for (const auto& [code, language] : locales) {
        bool fits = locale.size() >= code.size() && code.size() > length;
        for (size_t i = 0; fits && i < code.size(); i++) fits = locale[i] == code[i] || (locale[i] == '-' && code[i] == '_');
        if (fits && locale.size() > code.size()) fits = std::string_view("_-.@").find(locale[code.size()]) != std::string_view::npos;
        if (fits) best = language, length = code.size();
    }
    return best;
}
} // namespace languages
`;
}

const write = (output, content) => job({ outputs: [output], text: content.toString('latin1'), run: ([file]) => fs.writeFileSync(file, content) });

module.exports = async () => {
  const languages = readLanguages(), tables = readTexts(languages);
  await write('code/made/Languages.h', languageHeader(languages));
  const all = [...tables].flatMap(([feature, texts]) => texts.map((text) => ({ feature, text })));
  const files = [...new Set(all.map(({ text }) => text.file))];
  const part = (file) => file.slice(folder.length + 1, -'.txt'.length);
  for (const file of files) {
    const own = all.filter(({ text }) => text.file === file);
    await write(`code/made/texts/${part(file)}.h`, textHeader(file, own.map(({ text }) => text), own[0].feature));
  }
  await write('code/made/Texts.h', allTexts(files.map(part)));
  for (const [name, texts] of tables) await write(`resources/formal/functor${name && `_${name}`}.csv`, table(texts, languages));
};
Object.assign(module.exports, { readLanguages, readTexts, sizeOf, cell });
