// Pictures of a single thing: figures, tiles in the colour of a quality, words, light.
const {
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
    dice,
} = require('../draw');
const { gem } = require('./frames');

const emblem = ({
    silhouette,
    hue = 'gold',
    size: [width, height] = [64, 64],
    plain,
    turn = 0,
    flip,
    behind,
    depth,
}) => {
    const side = Math.min(width, height) * 0.92;
    const drawn = figure(silhouette, hue, 0, 0, side, { plain, ink: Math.max(20, 900 / side), depth });
    return (
        (behind ? glow(width / 2, height / 2, width / 2, behind) : '') +
        `<g transform="translate(${width / 2} ${height / 2}) rotate(${turn}) scale(${flip ? -1 : 1} 1)">${drawn}</g>`
    );
};

// The square behind equipment, items, skills and the signs of hero types.
function ground(width, quality, hue, { round: radius = 14 } = {}) {
    const [pale, deep] = QUALITIES[quality];
    return (
        box(1, 1, width - 2, width - 2, radius, INK) +
        box(2, 2, width - 4, width - 4, radius - 1, light([pale, deep, pale], 0, 0, width * 0.5, width)) +
        box(6.5, 6.5, width - 13, width - 13, radius - 5, INK) +
        box(7.5, 7.5, width - 15, width - 15, radius - 6, inside(hue, quality === 1 ? 0.2 : 1))
    );
}
const inside = (hue, strong = 1) =>
    halo(
        [
            `hsl(${hue} ${52 * strong}% 50%)`,
            [`hsl(${hue} ${58 * strong}% 28%)`, 0.6],
            `hsl(${hue + 16} ${60 * strong}% 11%)`,
        ],
        0.5,
        0.36,
        0.78,
    );

const tile = ({ silhouette, hue = 40, size: [width] = [114], quality = 1, mark = 0.74 }) =>
    ground(width, quality, QUALITIES[quality][2]) +
    clip(
        box(7.5, 7.5, width - 15, width - 15, 8, '#000'),
        rays(width / 2, width * 0.45, width * 0.8, 9, '#fff', 0.16, 0.2),
    ) +
    figure(silhouette, hue, width / 2, width / 2, width * mark) +
    box(
        9,
        9,
        width - 18,
        width * 0.3,
        7,
        shade([
            ['#fff', 0, 0.2],
            ['#fff', 1, 0],
        ]),
    );

// Stones on the edge show high qualities to colour-blind players: four from purple on, eight for red.
function stones(width, quality) {
    const near = 8,
        middle = width / 2,
        far = width - near;
    const places = [
        [near, near],
        [far, near],
        [near, far],
        [far, far],
        [middle, near],
        [middle, far],
        [near, middle],
        [far, middle],
    ];
    return places
        .slice(0, quality > 5 ? 8 : quality > 3 ? 4 : 0)
        .map(([x, y]) => gem(x, y, 7, '#fff', QUALITIES[quality][0]))
        .join('');
}

const word = ({ text, tone = 'gold', size: [width, height] = [240, 72], lean = 6, rays: shine }) => {
    const colours = {
        gold: ['#fff7c9', '#ffd04a', '#e07a12'],
        red: ['#ffd9b0', '#ff6a3c', '#b3160f'],
        steel: ['#ffffff', '#cfdcea', '#7f92ab'],
        green: ['#f3ffd0', '#9be052', '#3c8f24'],
        blue: ['#f0fbff', '#7cc8ff', '#2a66c8'],
        purple: ['#fbeaff', '#cf93ff', '#7336c4'],
    }[tone];
    const side = height * 0.62;
    return (
        (shine ? oval(width / 2, height / 2, width, height, TONES[tone][0], 0.6) : '') +
        words(text, width / 2 + lean * 0.3, height * 0.46, side, colours, { width: width - side * 0.4, lean })
    );
};

const shine = ({ size: [width, height] = [600, 600], tone = 'gold', count = 16, alpha = 0.8, turn = 0 }) => {
    const colour = TONES[tone][0],
        x = width / 2,
        y = height / 2;
    return (
        rays(x, y, width / 2, count, colour, alpha, turn, 0.46) +
        rays(x, y, width * 0.42, count, '#fff', alpha * 0.5, turn + (0.32 / count) * 6.28, 0.14) +
        glow(x, y, width * 0.3, colour, alpha)
    );
};

const spot = ({ size: [width, height] = [128, 128], tone, hue, alpha = 1 }) =>
    glow(
        width / 2,
        height / 2,
        Math.min(width, height) / 2,
        tone ? TONES[tone][0] : hue === undefined ? '#ffffff' : `hsl(${hue} 90% 70%)`,
        alpha,
    );

// One colour over everything, with an optional vignette.
const cover = ({ size: [width, height], colour = '#000', alpha = 1, edges = alpha }) =>
    edges === alpha
        ? box(0, 0, width, height, 0, colour, `opacity="${alpha}"`)
        : box(
              0,
              0,
              width,
              height,
              0,
              halo(
                  [
                      [colour, 0, alpha],
                      [colour, 0.5, alpha],
                      [colour, 1, edges],
                  ],
                  0.5,
                  0.5,
                  0.75,
              ),
          );

// A dark band over a list's lower end; it fades out above and below.
const fade = ({ size: [width, height], colour = '#1a110b' }) =>
    box(
        0,
        0,
        width,
        height,
        0,
        shade([
            [colour, 0, 0],
            [colour, 0.55, 0.96],
            [colour, 0.65, 0.96],
            [colour, 1, 0],
        ]),
    );

// A soft shadow along the screen's upper or lower edge.
const rim = ({ side, size: [width, height] }) =>
    box(
        0,
        0,
        width,
        height,
        0,
        shade(
            [0.25, 0.17, 0.09, 0.03, 0]
                .map((alpha, i) => ['#000', side === 'top' ? i / 4 : 1 - i / 4, alpha])
                .sort((a, b) => a[1] - b[1]),
        ),
    );

// An arrow for page turns and hints.
const arrow = ({ size: [width, height] = [48, 64], turn = 0, tone = 'gold' }) => {
    const side = Math.min(width, height),
        shape = 'M-14 -26L16 0L-14 26L-20 18L-2 0L-20 -18z';
    const one = (x, extra) => `<path d="${shape}" transform="translate(${x} 0)" ${extra}/>`;
    return turned(
        one(0, `fill="${INK}" stroke="${INK}" stroke-width="8" stroke-linejoin="round"`) +
            one(0, `fill="${light([TONES[tone][0], '#fff6cf', TONES[tone][1]], -20, -26, 16, 26)}"`),
        width / 2,
        height / 2,
        turn,
        side / 64,
    );
};

// White pictures for particles, which each effect tints in its own colours.
const mote = ({ shape = 'glow', silhouette, size: [width] = [64] }) => {
    const half = width / 2,
        random = dice(shape);
    if (silhouette) return flat(silhouette, half, half, width * 0.94, '#fff');
    if (shape === 'spark') {
        const star = (long, thin) =>
            `M${half} ${half - long}Q${half + thin} ${half - thin} ${half + long} ${half}Q${half + thin} ${
                half + thin
            } ${half} ${half + long}Q${half - thin} ${half + thin} ${half - long} ${half}Q${half - thin} ${
                half - thin
            } ${half} ${half - long}z`;
        return glow(half, half, half * 0.8, '#fff', 0.7) + `<path d="${star(half * 0.96, half * 0.1)}" fill="#fff"/>`;
    }
    if (shape === 'smoke')
        return [...Array(9)]
            .map(() =>
                glow(
                    half + random(-0.36, 0.36) * half,
                    half + random(-0.36, 0.36) * half,
                    half * random(0.36, 0.6),
                    '#fff',
                    0.45,
                ),
            )
            .join('');
    if (shape === 'ring')
        return disc(
            half,
            half,
            half * 0.86,
            halo([
                ['#fff', 0, 0],
                ['#fff', 0.72, 0],
                ['#fff', 0.9, 1],
                ['#fff', 1, 0],
            ]),
        );
    if (shape === 'paper') return box(half * 0.5, half * 0.7, half, half * 0.6, 3, '#fff');
    if (shape === 'streak')
        return `<ellipse cx="${half}" cy="${half}" rx="${half * 0.13}" ry="${half * 0.95}" fill="${halo([
            ['#fff', 0],
            ['#fff', 0.5, 0.8],
            ['#fff', 1, 0],
        ])}"/>`;
    if (shape === 'flake')
        return [0, 60, 120, 180, 240, 300]
            .map(
                angle =>
                    `<path d="M0 0V-28M-8 -24L0 -16L8 -24" transform="translate(${half} ${half}) rotate(${angle}) scale(${
                        half / 32
                    })" fill="none" stroke="#fff" stroke-width="4.5" stroke-linecap="round"/>`,
            )
            .join('');
    if (shape === 'leaf')
        return (
            `<path d="M0 -30Q20 -8 0 22Q-20 -8 0 -30z" transform="translate(${half} ${half}) scale(${half / 32})" ` +
            `fill="#fff" fill-opacity="0.85"/><path d="M0 -22V30" transform="translate(${half} ${half}) ` +
            `scale(${half / 32})" stroke="#fff" stroke-width="3" stroke-linecap="round"/>`
        );
    return glow(half, half, half, '#fff', 1);
};

// The waiting wheel: eight beads, from faint to bright.
const spinner = ({ size: [width] }) =>
    [...Array(8)]
        .map((_, i) => {
            const angle = (i / 8) * 2 * Math.PI,
                half = width / 2;
            return disc(
                half + Math.cos(angle) * half * 0.72,
                half + Math.sin(angle) * half * 0.72,
                half * (0.12 + 0.013 * i),
                '#ffd98a',
                `stroke="${INK}" stroke-width="1.5" opacity="${0.25 + 0.1 * i}"`,
            );
        })
        .join('');

// A rim of light around what is chosen.
const highlight = ({ size: [width, height] }) =>
    [
        [9, 0.16],
        [7, 0.3],
        [5, 0.6],
    ]
        .map(([inset, alpha], i) =>
            box(
                7,
                7,
                width - 14,
                height - 14,
                16,
                'none',
                `stroke="#ffd45c" stroke-width="${14 - i * 5}" opacity="${alpha}"`,
            ),
        )
        .join('') + box(7, 7, width - 14, height - 14, 16, 'none', 'stroke="#fffbe0" stroke-width="2.5"');

// The filling of bars that are stretched as a whole.
const fill = ({ size: [width, height], tone }) =>
    box(0, 0, width, height, 2, shade(TONES[tone])) +
    box(1, height * 0.14, width - 2, height * 0.3, 1, '#fff', 'opacity=".42"');

const star = ({ size: [width] }) => {
    const r = width / 2,
        points = [...Array(10)].map((_, i) => {
            const angle = (i / 5 - 0.5) * Math.PI,
                far = (i % 2 ? 0.46 : 0.86) * r;
            return `${(r + Math.cos(angle) * far).toFixed(2)} ${(r + r * 0.06 + Math.sin(angle) * far).toFixed(2)}`;
        });
    const path = more => `<path d="M${points.join('L')}z" stroke-linejoin="round" ${more}/>`;
    return (
        path(`fill="${INK}" stroke="${INK}" stroke-width="${r * 0.3}"`) +
        path(`fill="${shade(['#fff3a8', '#ffc72e', '#e07f12'])}" stroke="#ffe38a" stroke-width="${r * 0.05}"`)
    );
};

// The sign of a hero type on a plate in a quality's colour.
const medal = ({ type, quality, size: [width] }) =>
    ground(width, quality, QUALITIES[quality][2]) +
    figure(['fist', 'wingfoot', 'brain'][type - 1], ['gold', 105, 205][type - 1], width / 2, width / 2, width * 0.7, {
        plain: true,
    });

// Covers a place on the map whose stages aren't open at this time.
const lockedPlace = ({ size: [width] }) =>
    disc(width / 2, width / 2, width / 2 - 1, '#0c0604', 'opacity=".66"') +
    figure('padlock', 'steel', width / 2, width / 2, width * 0.5, { plain: true });

// Speed lines behind a hero who uses his greatest skill.
function flashback({ size: [width, height] }) {
    const random = dice('flashback'),
        across = shade(
            [
                ['#fff3cf', 0, 0],
                ['#fff3cf', 0.5, 0.9],
                ['#fff3cf', 1, 0],
            ],
            1,
            0,
        );
    let drawn = box(
        0,
        14,
        width,
        height - 28,
        0,
        light(['#1c0b1e', '#7a1f1a', '#e8862c', '#7a1f1a', '#1c0b1e'], 0, 0, 0, height),
    );
    for (let i = 0; i < 60; ++i)
        drawn += box(
            random(-200, width),
            20 + random() * (height - 44),
            random(120, 420),
            random(1, 5),
            2,
            across,
            `opacity="${random(0.1, 0.5).toFixed(2)}"`,
        );
    return drawn + box(0, 8, width, 6, 0, shade(GOLD)) + box(0, height - 14, width, 6, 0, shade(GOLD));
}

module.exports = {
    spinner,
    highlight,
    fill,
    star,
    medal,
    lockedPlace,
    flashback,
    emblem,
    tile,
    stones,
    word,
    shine,
    spot,
    cover,
    fade,
    rim,
    arrow,
    mote,
    ground,
    inside,
};
