// Silhouettes and texts as plain outlines.
const fs = require('fs');
const modules = require('./modules');

const icons = JSON.parse(fs.readFileSync(modules.resolve('@iconify-json/game-icons/icons.json'), 'utf8'));
const silhouettes = new Map();

const ARGUMENTS = { m: 2, l: 2, h: 1, v: 1, c: 6, s: 4, q: 4, t: 2, a: 7, z: 0 };

// Splits an outline where the pen is lifted. Holes become pieces of their own, so a piece can be filled without holes.
// `corners` tells roughly how large a piece is and where it lies.
function pieces(outline) {
    const tokens = outline.match(/[a-zA-Z]|[-+]?(?:\d+\.?\d*|\.\d+)(?:e[-+]?\d+)?/g) || [];
    const found = [];
    let x = 0,
        y = 0,
        startX = 0,
        startY = 0,
        command = '',
        i = 0;
    while (i < tokens.length) {
        if (/[a-zA-Z]/.test(tokens[i])) command = tokens[i++];
        const kind = command.toLowerCase(),
            relative = command === kind;
        const values = [];
        for (let k = 0; k < ARGUMENTS[kind]; ++k) {
            // The two flags of an arc may stand without a blank between them and what follows.
            if (kind === 'a' && (k === 3 || k === 4) && tokens[i].length > 1) {
                values.push(Number(tokens[i][0]));
                tokens[i] = tokens[i].slice(1);
            } else {
                values.push(Number(tokens[i++]));
            }
        }
        const fromX = x,
            fromY = y;
        if (kind === 'z') [x, y] = [startX, startY];
        else if (kind === 'h') x = values[0] + (relative ? x : 0);
        else if (kind === 'v') y = values[0] + (relative ? y : 0);
        else [x, y] = [values.at(-2) + (relative ? x : 0), values.at(-1) + (relative ? y : 0)];
        if (kind === 'm') {
            [startX, startY] = [x, y];
            found.push({ outline: `M${round(x)} ${round(y)}`, corners: [[x, y]] });
            command = relative ? 'l' : 'L';
        } else {
            if (found.length === 0 || /z$/i.test(found.at(-1).outline))
                found.push({ outline: `M${round(fromX)} ${round(fromY)}`, corners: [[fromX, fromY]] });
            found.at(-1).outline += command + values.join(' ');
            found.at(-1).corners.push([x, y]);
        }
    }
    return found;
}

const round = value => Math.round(value * 100) / 100;

// Returns a silhouette, 512 x 512: `outline` is the whole drawing, `solid` its pieces, to be filled without holes.
function silhouette(name) {
    if (!silhouettes.has(name)) {
        const icon = icons.icons[name] || icons.icons[icons.aliases?.[name]?.parent];
        if (!icon) throw new Error(`there is no silhouette "${name}"`);
        const outline = [...icon.body.matchAll(/ d="([^"]+)"/g)].map(match => match[1]).join('');
        silhouettes.set(name, { outline, solid: pieces(outline) });
    }
    return silhouettes.get(name);
}

let font = null;
function display() {
    if (!font) {
        const file = fs.readFileSync(modules.resolve('@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff'));
        font = modules('opentype.js').parse(file.buffer.slice(file.byteOffset, file.byteOffset + file.length));
    }
    return font;
}

// Returns the outline of a line of text, whose baseline begins at (0, 0), and the text's width.
function text(words, size) {
    const path = display().getPath(words, 0, 0, size, { kerning: true });
    return { outline: path.toPathData(2), width: display().getAdvanceWidth(words, size, { kerning: true }) };
}

module.exports = { silhouette, text, display, round };
