// Pictures for the store and the draws: banners, hands of cards, an awning, a stage of light, a scroll's roller.
const {
    GOLD,
    INK,
    shade,
    clip,
    box,
    disc,
    glow,
    rays,
    turned,
    words,
    flat,
    figure,
    define,
    round,
} = require('../draw');
const { drawLandscape, vignette } = require('./scenes');
const cards = require('./cards');

// A whole card as the client puts it together, for advertising pictures.
function heroCard({ silhouette, hue, place = 'hearth', quality = 5, type = 1, stars = 3 }) {
    const foot = cards.HEIGHT - 46,
        star = i => figure('round-star', 'gold', 184 + i * 26, foot + 23, 25, { plain: true });
    return (
        cards.imageBack({ id: place, hue }) +
        cards.frame({ quality }) +
        `<g transform="scale(1.2)">${cards.image({ silhouette, hue })}</g>` +
        cards.corner({ quality }) +
        cards.medal(type, 134, foot, 58) +
        [...Array(stars)].map((_, i) => star(i)).join('')
    );
}

// Several cards in a hand, the middle one in front.
function hand({ cards: shown, size: [width, height], spread = 13, scale = 0.5 }) {
    const middle = (shown.length - 1) / 2,
        left = -cards.WIDTH / 2,
        top = -cards.HEIGHT / 2;
    const shadow = box(left + 6, top + 14, cards.WIDTH, cards.HEIGHT, 26, '#000', 'opacity=".35"');
    return shown
        .map((card, i) => ({ card, away: i - middle }))
        .sort((a, b) => Math.abs(b.away) - Math.abs(a.away))
        .map(({ card, away }) => {
            const angle = (away * spread * Math.PI) / 180,
                far = height * 1.25;
            return turned(
                `${shadow}<g transform="translate(${left} ${top})">${heroCard(card)}</g>`,
                width / 2 + Math.sin(angle) * far,
                height * 0.5 + (1 - Math.cos(angle)) * far,
                away * spread,
                scale * (1 - Math.abs(away) * 0.06),
            );
        })
        .join('');
}

// A banner that fills a row of a list. A lit figure or a hand of cards stands at one side (`at`, a part of the width),
// with `text` below, if any. The other side is dark: there the layout shows text.
function banner(row) {
    const { place = 'hearth', silhouette, hue = 'gold', mark = 0.74, at = 0.2, dim = 0.82, cards: shown, text } = row,
        [width, height] = row.size;
    const x = width * at,
        y = height * (text ? 0.43 : 0.48),
        edge = Math.min(at, 1 - at) * 1.5;
    const dark = [
        [0, 0.1],
        [edge, 0.3],
        [edge + 0.16, dim],
        [1, dim],
    ].map(([far, alpha]) => ['#170d08', at > 0.5 ? 1 - far : far, alpha]);
    const floor = [
        ['#120a06', 0, 0],
        ['#120a06', 1, 0.6],
    ];
    const corner = `translate(${round(x - height * 0.5)} ${round(y - height * 0.5)})`;
    const scene =
        drawLandscape(place, width, height, { horizon: 0.74, name: `banner${place}${silhouette}`, sun: at }) +
        box(0, 0, width, height, 0, shade(at > 0.5 ? dark.reverse() : dark, 1, 0)) +
        box(0, height * 0.6, width, height * 0.4, 0, shade(floor)) +
        rays(x, y, height * 0.86, 16, '#fff3c8', 0.5, 0.1, 0.42) +
        glow(x, y, height * 0.6, '#fff0c0', 0.5) +
        (shown
            ? `<g transform="${corner}">${hand({ cards: shown, size: [height, height], scale: 0.27, spread: 11 })}</g>`
            : figure(silhouette, hue, x, y, height * mark, { ink: 15, depth: 0.25 }));
    return (
        box(0.5, 4, width - 1, height - 4, 18, '#000', 'opacity=".5"') +
        box(0.5, 0.5, width - 1, height - 4, 18, INK) +
        box(1.5, 1.5, width - 3, height - 6, 17, shade(GOLD)) +
        box(4.5, 4.5, width - 9, height - 12, 14, INK) +
        clip(box(5, 5, width - 10, height - 13, 13, '#000'), scene) +
        box(6.5, 6.5, width - 13, height - 16, 12, 'none', 'stroke="#ffe9b0" stroke-opacity=".25"') +
        (text
            ? words(text, x, height - 38, 34, ['#fffbe0', '#ffd34d', '#e89a2a'], {
                  width: 2 * x - 40,
                  edge: '#2a1208',
              })
            : '')
    );
}

// The striped cloth over a shop's front, on its rod.
function awning({ size: [width, height], stripes = 16, colours = ['#a8352a', '#e6c98f'] }) {
    const wide = width / stripes,
        drop = height - wide * 0.5 - 4;
    const each = make => [...Array(stripes)].map((_, i) => make(i)).join('');
    const arc = (i, inset) =>
        `M${round(i * wide + inset)} ${round(drop)}a${round(wide / 2 - inset)} ${round(wide / 2 - inset)} 0 0 0 ${round(wide - 2 * inset)} 0`;
    const cloth = (i, fill, more) => `<path d="${arc(i, 0)}V0H${round(i * wide)}z" fill="${fill}" ${more}/>`;
    const shadow = [
        ['#000', 0, 0.55],
        ['#000', 1, 0],
    ];
    return (
        `<g transform="translate(0 4)">${each(i => cloth(i, '#000', 'opacity=".4"'))}</g>` +
        each(i => cloth(i, colours[i % 2], `stroke="${INK}" stroke-width="2"`)) +
        box(0, 0, width, height * 0.7, 0, shade(shadow)) +
        box(0, 0, width, 10, 0, INK) +
        box(0, 1.5, width, 7, 0, shade(GOLD)) +
        each(i => `<path d="${arc(i, 4)}" fill="none" stroke="#fff" stroke-opacity=".28" stroke-width="2"/>`)
    );
}

// The background of a draw's result: a night full of light over a round floor.
function stage({ place = 'star', size: [width, height], hue = 275 }) {
    const middle = width / 2,
        floor = height * 0.845,
        pale = `hsl(${hue} 95% 84%)`;
    const plate = (down, rx, ry, fill, more = '') =>
        `<ellipse cx="${middle}" cy="${round(floor + down)}" rx="${rx}" ry="${ry}" fill="${fill}" ${more}/>`;
    const ring = (rx, thick, alpha) =>
        plate(0, rx, round(rx * 0.26), 'none', `stroke="#ffe9b0" stroke-width="${thick}" opacity="${alpha}"`);
    const lamp = i => {
        const angle = (i / 12) * 2 * Math.PI + 0.26;
        return disc(middle + Math.cos(angle) * 259, floor + Math.sin(angle) * 67, 6, '#ffe9b0', 'opacity=".85"');
    };
    // A column of light: soft at both sides, and fading upwards.
    const upwards = shade(['#000', ['#222', 0.4], ['#fff', 0.86]]),
        mask = define(`<mask id="ID"><rect width="${width}" height="${height}" fill="${upwards}"/></mask>`);
    const across = [0, 0.22, 0.42, 0.22, 0].map((alpha, i) => [pale, i / 4, alpha]);
    const column = `M${middle - 230} 0V${round(floor)}A230 60 0 0 0 ${middle + 230} ${round(floor)}V0z`;
    return (
        drawLandscape(place, width, height, { horizon: 0.74, name: `stage${place}`, sun: 0.5 }) +
        box(0, 0, width, height, 0, '#0c0620', 'opacity=".42"') +
        glow(middle, height * 0.46, 420, `hsl(${hue} 90% 72%)`, 0.7) +
        plate(16, 296, 78, '#08040f', 'opacity=".7"') +
        plate(10, 288, 75, '#1c1030') +
        plate(0, 288, 75, shade(['#5d4790', '#2b1d4e'])) +
        ring(282, 4, 0.9) +
        ring(236, 2, 0.6) +
        ring(150, 3, 0.8) +
        ring(96, 1.5, 0.5) +
        [...Array(12)].map((_, i) => lamp(i)).join('') +
        `<g transform="translate(${middle} ${round(floor)}) scale(1 .26)">` +
        `${flat('star-formation', 0, 0, 190, '#ffe9b0', 'opacity=".7"')}</g>` +
        `<g mask="url(#${mask})"><path d="${column}" fill="${shade(across, 1, 0)}"/></g>` +
        vignette(width, height, 0.7)
    );
}

// The wooden roller at an end of a scroll of paper.
const roller = ({ size: [width, height] }) =>
    box(10, 4, width - 20, height - 4, height / 2, '#000', 'opacity=".45"') +
    [0, width - 26]
        .map(x => box(x, 3, 26, height - 8, 7, INK) + box(x + 1.5, 4.5, 23, height - 11, 6, shade(GOLD)))
        .join('') +
    box(14, 0, width - 28, height - 3, 8, INK) +
    box(15.5, 1.5, width - 31, height - 6, 7, shade(['#8a5a30', '#5b3418', '#2c170b'])) +
    box(22, 4, width - 44, 4, 2, '#ffe9b0', 'opacity=".3"');

module.exports = { heroCard, hand, banner, awning, stage, roller };
