// Panels, buttons, bars and other pieces of pages. If a piece stretches, `caps` in pictures.json is its corners' size.
const { GOLD, TONES, QUALITIES, INK, shade, light, clip, box, disc, glow, flat, figure, round } = require('../draw');

const outline = (x, y, width, height, radius, colour, thick, alpha = 1) =>
    box(x, y, width, height, radius, 'none', `stroke="${colour}" stroke-width="${thick}" stroke-opacity="${alpha}"`);
const gem = (x, y, size, top = '#fff3c4', bottom = '#a5621c') =>
    `<path d="M${x} ${y - size}L${x + size} ${y}L${x} ${y + size}L${x - size} ${y}z" fill="${shade([top, bottom])}" stroke="${INK}" stroke-width="1.5"/>`;

// A plate with a gold edge and a fine light line inside it.
function plate(width, height, radius, [top, bottom], { edge = 3, gold = GOLD, shadow = 3, line = 0.18 } = {}) {
    const h = height - shadow;
    return (
        (shadow ? box(0.5, shadow, width - 1, h, radius, '#000', 'opacity=".45"') : '') +
        box(0.5, 0.5, width - 1, h - 1, radius, INK) +
        box(1.5, 1.5, width - 3, h - 3, radius - 1, shade(gold)) +
        box(1.5 + edge, 1.5 + edge, width - 3 - 2 * edge, h - 3 - 2 * edge, radius - 1 - edge, INK) +
        box(2.5 + edge, 2.5 + edge, width - 5 - 2 * edge, h - 5 - 2 * edge, radius - 2 - edge, shade([top, bottom])) +
        outline(4.5 + edge, 4.5 + edge, width - 9 - 2 * edge, h - 9 - 2 * edge, radius - 4 - edge, '#ffe9b0', 1, line)
    );
}

function panel({ tone = 'wood', size: [width, height] = [72, 72], corners }) {
    const drawn = plate(width, height, Math.min(16, width / 4), TONES[tone]);
    if (corners !== 'gems') return drawn;
    const near = 12,
        right = width - near,
        bottom = height - 3 - near;
    return (
        drawn +
        [
            [near, near],
            [right, near],
            [near, bottom],
            [right, bottom],
        ]
            .map(([x, y]) => gem(x, y, 5))
            .join('')
    );
}

// A sunken plate for text fields, slots and lists.
const inset = ({ tone = 'dark', size: [width, height] = [48, 48], alpha = 0.85 }) =>
    box(0.5, 0.5, width - 1, height - 1, 10, '#ffe9b0', 'opacity=".22"') +
    box(0.5, 0.5, width - 1, height - 2, 10, shade(['#0c0604', TONES[tone][0]]), `opacity="${alpha}"`) +
    box(
        2.5,
        2.5,
        width - 5,
        height - 6,
        8,
        shade([
            [TONES[tone][1], 0],
            [TONES[tone][0], 1],
        ]),
        `opacity="${alpha}"`,
    );

// Where a card may stand: a sunken place with a faint sign.
const standing = ({ silhouette, size: [width, height] }) =>
    inset({ size: [width, height], alpha: 0.6 }) +
    outline(5, 5, width - 10, height - 11, 8, '#ffd98a', 2, 0.4) +
    flat(silhouette, width / 2, height / 2, width * 0.5, '#ffe9b0', 'opacity=".22"');

const frame = ({ quality, size: [width, height] = [72, 72] }) => {
    const [pale, deep] = quality ? QUALITIES[quality] : [GOLD[0], GOLD[1]];
    return (
        outline(3, 3, width - 6, height - 6, 13, INK, 6) +
        outline(3, 3, width - 6, height - 6, 13, light([pale, deep, pale], 0, 0, width, height), 4)
    );
};

// Glossy buttons; the pressed ones are darker and lower.
function button({ tone = 'go', size: [width, height] = [96, 66], pressed }) {
    const [pale, deep] = TONES[tone],
        radius = Math.min(20, height / 2.6),
        down = pressed ? 2 : 0,
        h = height - 5;
    const fill = pressed ? [deep, pale] : [pale, deep];
    return (
        box(0.5, 4, width - 1, h, radius, '#000', 'opacity=".5"') +
        box(0.5, 0.5 + down, width - 1, h - 1, radius, INK) +
        box(
            1.5,
            1.5 + down,
            width - 3,
            h - 3,
            radius - 1,
            shade(tone === 'grey' ? ['#d8d2c8', '#8a8177', '#5c544c'] : GOLD),
        ) +
        box(4, 4 + down, width - 8, h - 8, radius - 3, INK) +
        box(5, 5 + down, width - 10, h - 10, radius - 4, shade(fill)) +
        box(
            8,
            7 + down,
            width - 16,
            (h - 10) * 0.42,
            Math.min(radius - 7, (h - 10) * 0.21),
            shade([
                ['#fff', 0, pressed ? 0.12 : 0.45],
                ['#fff', 1, pressed ? 0.04 : 0.1],
            ]),
        ) +
        box(9, h - 9 + down, width - 18, 2, 1, '#fff', 'opacity=".16"')
    );
}

const tab = ({ on, size: [width, height] = [90, 60] }) =>
    clip(
        `<rect width="${width}" height="${height}"/>`,
        plate(width, height + 16, 16, on ? ['#9a5a22', '#5b3113'] : ['#33221a', '#1d120c'], {
            gold: on ? GOLD : ['#8d6a45', '#5a3d22', '#3b2614'],
        }) + (on ? glow(width / 2, 4, width * 0.45, '#ffd45c', 0.5) : ''),
    );

function bar({ tone, size: [width, height] = [36, 24] }) {
    if (!tone) {
        return (
            box(0.5, 0.5, width - 1, height - 1, height / 2, '#ffe9b0', 'opacity=".3"') +
            box(0.5, 0.5, width - 1, height - 2, height / 2, '#120a06') +
            box(2, 3, width - 4, height - 6, height / 2, shade(['#0a0503', '#2b1c15']))
        );
    }
    const [pale, deep] = TONES[tone];
    return (
        box(0, 0, width, height, height / 2, shade([pale, deep])) +
        box(3, height * 0.14, width - 6, height * 0.3, height * 0.15, '#fff', 'opacity=".42"') +
        box(3, height * 0.8, width - 6, height * 0.1, height * 0.05, '#000', 'opacity=".16"')
    );
}

// A dark band that fades out at both sides: toasts, names over pictures.
const band = ({ size: [width, height] = [300, 60], tone = 'dark', fade = 0.25, alpha: cover = 0.88 }) => {
    const across = (colour, alpha) =>
        shade(
            [
                [colour, 0, 0],
                [colour, fade, alpha],
                [colour, 1 - fade, alpha],
                [colour, 1, 0],
            ],
            1,
            0,
        );
    return (
        box(0, 2, width, height - 4, 0, across(TONES[tone][1], cover)) +
        box(0, 0, width, 2, 0, across(GOLD[0], 0.9)) +
        box(0, height - 2, width, 2, 0, across(GOLD[1], 0.9))
    );
};

// A title's ribbon: the ends are folded, the middle stretches.
function ribbon({ tone = 'red', size: [width, height] = [180, 60] }) {
    const [pale, deep] = TONES[tone],
        body = height - 12,
        tail = side => {
            const x = value => (side ? width - value : value);
            return (
                `<path d="M${x(2)} 12H${x(40)}V${height - 2}H${x(2)}L${x(14)} ${12 + (height - 14) / 2}z" fill="${shade([deep, INK])}" stroke="${INK}" stroke-width="2"/>` +
                `<path d="M${x(24)} ${body}H${x(40)}V${height - 2}z" fill="#0c0503"/>`
            );
        };
    return (
        tail(0) +
        tail(1) +
        box(23, 1, width - 46, body, 5, INK) +
        box(24.5, 2.5, width - 49, body - 3, 4, shade(GOLD)) +
        box(27, 5, width - 54, body - 8, 3, shade([pale, deep])) +
        box(30, 7, width - 60, (body - 8) * 0.36, 3, '#fff', 'opacity=".2"')
    );
}

// A small round plate for a number or a mark; its middle stretches.
const count = ({ tone = 'red', size: [width, height] = [30, 30] }) => {
    const r = height / 2;
    return (
        box(1, 2, width - 2, height - 2, r, '#000', 'opacity=".45"') +
        box(0.5, 0, width - 1, height - 1.5, r, '#fff7df') +
        box(2.5, 2, width - 5, height - 5.5, r, shade(TONES[tone])) +
        box(r * 0.5, 3.5, width - r, height * 0.28, height * 0.14, '#fff', 'opacity=".35"')
    );
};

// A round plate for side icons and round buttons, with a figure if the row names one.
function round_({ silhouette, hue = 'gold', tone = 'wood', size: [width] = [72], pressed, mark = 0.62 }) {
    const r = width / 2 - 1,
        [pale, deep] = TONES[tone],
        middle = r + 1;
    return (
        disc(middle, middle + 2, r - 1, '#000', 'opacity=".5"') +
        disc(middle, middle, r - 1, INK) +
        disc(middle, middle, r - 2, shade(GOLD)) +
        disc(middle, middle, r - 5.5, INK) +
        disc(middle, middle, r - 6.5, shade(pressed ? [deep, pale] : [pale, deep])) +
        `<path d="M${middle - r * 0.62} ${middle - r * 0.3}A${r * 0.7} ${r * 0.7} 0 0 1 ${middle + r * 0.62} ${middle - r * 0.3}A${r} ${r * 0.8} 0 0 0 ${middle - r * 0.62} ${middle - r * 0.3}z" fill="#fff" opacity="${pressed ? 0.08 : 0.2}"/>` +
        (silhouette ? figure(silhouette, hue, middle, middle + (pressed ? 1 : 0), width * mark, { ink: 26 }) : '')
    );
}

// A line in the league's tree of battles: from the left edge to the right and down. A narrow line goes straight down.
function branch({ lit, size: [width, height] }) {
    const thick = 8,
        edge = thick / 2 + 2,
        bend = Math.min(14, width / 2, height / 2);
    const way =
        width < 20
            ? `M${width / 2} 0V${height}`
            : `M0 ${edge}H${width - edge - bend}Q${width - edge} ${edge} ${width - edge} ${edge + bend}V${height}`;
    const line = (colour, wide, alpha = 1) =>
        `<path d="${way}" fill="none" stroke="${colour}" stroke-width="${wide}" stroke-opacity="${alpha}"/>`;
    return lit
        ? line(INK, thick + 4) + line('#e8962e', thick) + line('#ffe27a', thick - 3) + line('#fffbe0', 1.5)
        : line(INK, thick + 2, 0.8) + line('#6d4c38', thick - 2) + line('#8d6a50', 1.5, 0.7);
}

// The tip that makes a paper panel a speech bubble; it is set over the panel's edge.
const tail = ({ size: [width, height] }) => {
    const path = (inset, fill) =>
        `<path d="M${inset} ${height}L${width / 2} ${inset * 1.3}L${width - inset} ${height}z" fill="${fill}"/>`;
    return path(0, INK) + path(2, shade(GOLD)) + path(6, INK) + path(7.5, TONES.paper[0]);
};

module.exports = { panel, inset, standing, frame, button, tab, bar, band, ribbon, count, round: round_, plate, gem, branch, tail };
