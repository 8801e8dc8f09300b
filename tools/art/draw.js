// Draws with SVG: colours, gradients, simple shapes, light, lit figures and words.
const { silhouette, text, round } = require('./shapes');

// Colours that many pictures share. A tone has a light and a deep colour.
const GOLD = ['#ffe7a3', '#b5762a', '#6f3f12'];
const TONES = {
    go: ['#f7a24a', '#a3380f'],
    calm: ['#5aa5dc', '#1d4674'],
    green: ['#8fd65c', '#2f7a2a'],
    red: ['#ee6a52', '#8f1a18'],
    purple: ['#b987ef', '#552a94'],
    grey: ['#a9a29a', '#55504b'],
    blue: ['#7cc8ff', '#2a66c8'],
    gold: ['#ffd45c', '#d07d13'],
    wood: ['#4f3628', '#271812'],
    dark: ['#2b1c15', '#150c08'],
    bronze: ['#9a5a22', '#5b3113'],
    paper: ['#fbeecd', '#ebd4a4'],
    steel: ['#eaf1f8', '#8496ad'],
    night: ['#3b4a78', '#171c33'],
};
// By quality (1 white, 2 green, 3 blue, 4 purple, 5 orange, 6 red): a light and a deep colour, the background's hue.
const QUALITIES = [
    ['#eef1f3', '#7d8790', 215],
    ['#eef1f3', '#7d8790', 215],
    ['#a5e693', '#2f7d3b', 115],
    ['#9bcbff', '#2254a8', 212],
    ['#dcaeff', '#6a2aa8', 275],
    ['#ffd78a', '#b8590b', 32],
    ['#ff9a8a', '#a31621', 4],
];
const INK = '#1d0f07';

let defs = [],
    next = 0;
function define(markup) {
    const id = `d${next++}`;
    defs.push(markup.replace('ID', id));
    return id;
}

const stopsOf = stops =>
    stops
        .map((stop, i) => {
            const [colour, at = i / (stops.length - 1), alpha = 1] = Array.isArray(stop) ? stop : [stop];
            return `<stop offset="${round(at)}" stop-color="${colour}"${alpha < 1 ? ` stop-opacity="${round(alpha)}"` : ''}/>`;
        })
        .join('');

// A gradient over the painted shape, from top to bottom (`x` 1, `y` 0: from left to right). A stop is a colour or
// [colour, place, alpha].
const shade = (stops, x = 0, y = 1) =>
    `url(#${define(`<linearGradient id="ID" x1="0" y1="0" x2="${x}" y2="${y}">${stopsOf(stops)}</linearGradient>`)})`;
// A gradient between fixed points, which several shapes can share.
const light = (stops, x1, y1, x2, y2) =>
    `url(#${define(`<linearGradient id="ID" gradientUnits="userSpaceOnUse" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${stopsOf(stops)}</linearGradient>`)})`;
const halo = (stops, cx = 0.5, cy = 0.5, r = 0.5) =>
    `url(#${define(`<radialGradient id="ID" cx="${cx}" cy="${cy}" r="${r}">${stopsOf(stops)}</radialGradient>`)})`;
const clip = (shape, content) =>
    `<g clip-path="url(#${define(`<clipPath id="ID">${shape}</clipPath>`)})">${content}</g>`;

const box = (x, y, width, height, radius, fill, more = '') =>
    `<rect x="${round(x)}" y="${round(y)}" width="${round(width)}" height="${round(height)}" rx="${round(Math.max(0, radius))}" fill="${fill}" ${more}/>`;
const disc = (x, y, radius, fill, more = '') =>
    `<circle cx="${round(x)}" cy="${round(y)}" r="${round(radius)}" fill="${fill}" ${more}/>`;
const glow = (x, y, radius, colour, alpha = 1) =>
    disc(
        x,
        y,
        radius,
        halo([
            [colour, 0, alpha],
            [colour, 0.35, alpha * 0.55],
            [colour, 0.7, alpha * 0.14],
            [colour, 1, 0],
        ]),
    );
// An elliptic glow, which can fit where a round one would be cut off by the picture's edge.
const oval = (x, y, width, height, colour, alpha = 1) =>
    `<g transform="translate(${round(x)} ${round(y)}) scale(1 ${round((height / width) * 100) / 100})">${glow(0, 0, width / 2, colour, alpha)}</g>`;
const rays = (x, y, radius, count, colour, alpha, turn = 0, width = 0.5) => {
    const fill = `url(#${define(
        `<radialGradient id="ID" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="${radius}">${stopsOf([
            [colour, 0, alpha],
            [colour, 0.5, alpha * 0.6],
            [colour, 1, 0],
        ])}</radialGradient>`,
    )})`;
    let path = '';
    for (let i = 0; i < count; ++i) {
        const from = turn + (i / count) * 2 * Math.PI,
            to = from + (width / count) * 2 * Math.PI;
        path +=
            `M${x} ${y}L${round(x + radius * Math.cos(from))} ${round(y + radius * Math.sin(from))}` +
            `L${round(x + radius * Math.cos(to))} ${round(y + radius * Math.sin(to))}z`;
    }
    return `<path d="${path}" fill="${fill}"/>`;
};
const turned = (content, x, y, degrees, scale = 1, alpha = 1) =>
    `<g transform="translate(${round(x)} ${round(y)}) rotate(${round(degrees)}) scale(${round(scale * 1000) / 1000})"${alpha < 1 ? ` opacity="${round(alpha)}"` : ''}>${content}</g>`;

// A flat silhouette whose middle stands at (x, y).
const flat = (name, x, y, size, fill, more = '') =>
    `<path d="${silhouette(name).outline}" fill="${fill}" transform="translate(${round(x - size / 2)} ${round(y - size / 2)}) scale(${size / 512})" ${more}/>`;

const metals = { gold: ['#fff6c8', '#ffd870', '#c98a2a'], steel: ['#ffffff', '#dfe8f2', '#93a4ba'] };
// Moves a hue towards the sun's yellow (55), by at most `far` degrees.
const sunny = (hue, far) => hue + Math.max(-far, Math.min(far, ((55 - hue + 540) % 360) - 180));
const clothes = hue => ['#fffdf0', `hsl(${sunny(hue, 16)} 90% 78%)`, `hsl(${sunny(hue, 2)} 76% 52%)`];

// Paints the parts of a figure, the largest first. Parts of about the same size share a colour.
function painted(solid, colours) {
    const sized = solid
        .map(piece => {
            const xs = piece.corners.map(corner => corner[0]),
                ys = piece.corners.map(corner => corner[1]);
            let area = 0;
            piece.corners.forEach(([x, y], i) => {
                const [toX, toY] = piece.corners[(i + 1) % piece.corners.length];
                area += (x * toY - toX * y) / 2;
            });
            return {
                outline: piece.outline,
                area: Math.abs(area),
                left: Math.min(...xs),
                right: Math.max(...xs),
                top: Math.min(...ys),
                bottom: Math.max(...ys),
            };
        })
        .filter(piece => piece.area > 150)
        .sort((a, b) => b.area - a.area);
    const isHole = piece =>
        sized.some(
            other =>
                other.area > piece.area &&
                piece.left >= other.left - 2 &&
                piece.right <= other.right + 2 &&
                piece.top >= other.top - 2 &&
                piece.bottom <= other.bottom + 2,
        );
    let step = 0,
        before = Infinity;
    return sized
        .filter(piece => !isHole(piece))
        .map(piece => {
            if (before !== Infinity && piece.area < before * 0.8) ++step;
            before = piece.area;
            return `<path d="${piece.outline}" fill="${colours[step % colours.length]}"/>`;
        })
        .join('');
}

// A lit figure with a dark outline, its middle at (x, y). `hue`: a number, "gold" or "steel"; `plain`: all in one
// colour; `ink`: the outline's width if the figure were 512 points wide; `depth`: how round it looks, 0 to 1.
function figure(name, hue, x, y, size, { plain = false, ink = 22, shadow = 0.4, depth = 0 } = {}) {
    const { outline, solid } = silhouette(name);
    const tone = hue === 'gold' ? 36 : hue === 'steel' ? 215 : hue;
    const main = light(metals[hue] || clothes(tone), 0, 0, 0, 512);
    const colours = plain
        ? [main]
        : [
              main,
              light(metals[hue === 'gold' ? 'steel' : 'gold'], 0, 0, 0, 512),
              light(hue === 'steel' ? clothes(200) : metals.steel, 0, 0, 0, 512),
          ];
    const body = solid.map(piece => `<path d="${piece.outline}"/>`).join('');
    const dark = `hsl(${tone + 8} 55% 11%)`;
    const inner = light([`hsl(${tone} 60% 40%)`, `hsl(${tone + 14} 65% 20%)`], 0, 0, 0, 512);
    const edge = `stroke-width="${ink}" stroke-linejoin="round"`;
    return (
        `<g transform="translate(${round(x - size / 2)} ${round(y - size / 2)}) scale(${round((size / 512) * 10000) / 10000})">` +
        (shadow
            ? `<g transform="translate(8 15)" opacity="${shadow}" fill="#000" stroke="#000" ${edge}>${body}</g>`
            : '') +
        `<g fill="${dark}" stroke="${dark}" ${edge}>${body}</g><g fill="${inner}">${body}</g><path d="${outline}" fill="#fff"/>` +
        clip(
            `<path d="${outline}"/>`,
            `<g transform="translate(0 5)"><path d="${outline}" fill="${main}"/>${painted(solid, colours)}</g>` +
                (depth
                    ? box(
                          0,
                          0,
                          512,
                          512,
                          0,
                          halo(
                              [
                                  ['#fff', 0, depth],
                                  ['#fff', 0.4, 0],
                                  [dark, 0.62, 0],
                                  [dark, 1, depth],
                              ],
                              0.3,
                              0.22,
                              0.95,
                          ),
                      )
                    : ''),
        ) +
        '</g>'
    );
}

// Words with an outline, their middle at (x, y); they shrink when wider than `width`.
function words(line, x, y, size, colours, { width = Infinity, ink = 0.16, edge = INK, lean = 0 } = {}) {
    let drawn = text(line, size);
    if (drawn.width > width) drawn = text(line, (size *= width / drawn.width));
    const thick = round(size * ink);
    const path = `<path d="${drawn.outline}"`;
    const fill = light(colours, 0, -size * 0.75, 0, size * 0.05);
    return (
        `<g transform="translate(${round(x - drawn.width / 2)} ${round(y + size * 0.36)}) skewX(${-lean})">` +
        `${path} transform="translate(0 ${round(size * 0.05)})" fill="#000" opacity=".45" stroke="#000" stroke-width="${thick}" stroke-linejoin="round"/>` +
        `${path} fill="${edge}" stroke="${edge}" stroke-width="${thick}" stroke-linejoin="round"/>${path} fill="#fffdf0"/>` +
        clip(`${path}/>`, `${path} transform="translate(0 ${round(size * 0.03)})" fill="${fill}"/>`) +
        '</g>'
    );
}

const forget = () => {
    [defs, next] = [[], 0];
};

// A whole SVG picture, with the gradients, clips and masks defined since the picture before.
function picture(width, height, content) {
    const markup =
        `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
        `<defs>${defs.join('')}</defs>${content}</svg>`;
    forget();
    return markup;
}

// A random generator seeded with the name, so that a picture always comes out the same.
function dice(name) {
    let state = 2166136261;
    for (const letter of name) state = Math.imul(state ^ letter.charCodeAt(0), 16777619);
    return (from = 0, to = 1) => {
        state = (Math.imul(state ^ (state >>> 15), 2246822507) + 0x9e3779b9) | 0;
        return from + (((state ^ (state >>> 13)) >>> 0) / 4294967296) * (to - from);
    };
}

module.exports = {
    GOLD,
    TONES,
    QUALITIES,
    INK,
    shade,
    light,
    halo,
    clip,
    box,
    disc,
    glow,
    oval,
    rays,
    turned,
    flat,
    figure,
    words,
    picture,
    forget,
    dice,
    define,
    round,
};
