// Every kind of picture that a row of pictures.json may ask for.
const { clip, figure, words, glow, turned, round } = require('../draw');
const frames = require('./frames');
const emblems = require('./emblems');
const scenes = require('./scenes');
const tales = require('./tales');
const maps = require('./maps');
const tower = require('./tower');
const war = require('./war');
const cards = require('./cards');
const store = require('./store');
const plans = require('./plans');
const results = require('./results');
const events = require('./events');
const { HEADINGS } = require('./effects');

const kinds = {
    ...frames,
    ...emblems,
    ...scenes,
    ...tales,
    ...maps,
    ...store,
    ...tower,
    ...plans,
    ...war,
    ...results,
    ...events,
    cardBack: cards.back,
    cardLight: cards.blaze,
    cardEdge: cards.corner,
    grave: () => cards.image({ silhouette: 'hasty-grave', hue: 'steel' }),
    type: cards.type,
    iconFrame: cards.iconFrame,
    iconCorner: cards.iconCorner,
    iconType: cards.iconType,
    iconBack: cards.iconBack,
    // The lowest part of a card's `frame` or `corner` (`layer`), shown while the sheet with the whole isn't loaded.
    foot: ({ layer, quality, size: [width, height] }) =>
        clip(
            `<rect width="${width}" height="${height}"/>`,
            `<g transform="translate(0 ${height - cards.HEIGHT})">${cards[layer]({ quality })}</g>`,
        ),
    // Figures listed in HEADINGS fall nose first; others aren't turned.
    falling: ({ silhouette, hue }) =>
        glow(36, 36, 36, `hsl(${hue} 90% 70%)`, 0.5) +
        turned(
            figure(silhouette, hue, 0, 0, 54, { shadow: 0, ink: 26 }),
            36,
            36,
            silhouette in HEADINGS ? HEADINGS[silhouette] + 180 : 0,
        ),
    caption: ({ text, size: [width, height], colours = ['#fffbe0', '#ffd34d', '#e06a10'], at = 0.46, high = 0.5 }) =>
        words(text, width / 2, height * at, height * high, colours, { width: width * 0.82 }),
};
// One picture made of several parts, each at its own place.
kinds.group = ({ parts }) =>
    parts
        .map(({ at: [x, y] = [0, 0], ...part }) => {
            const [width, height = width] = part.size;
            return `<g transform="translate(${round(x)} ${round(y)})">${kinds[part.kind]({
                ...part,
                size: [width, height],
            })}</g>`;
        })
        .join('');

module.exports = { kinds };
