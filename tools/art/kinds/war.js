// Two camps at war: each has its own sky and its own towers, and fire runs where the lands meet.
const { box, clip, dice, figure, flat, glow, rays, round, shade } = require('../draw');
const { drawLandscape, vignette } = require('./scenes');

// `camps`: place and hue of the left and of the right camp; `ground`: how far below the upper edge their towers
// stand.
function warGate({ size: [width, height], camps, ground }) {
    const random = dice('gate'),
        middle = width / 2;
    let border = '';
    for (let y = -20, way = 1; y < height + 40; y += 36, way = -way)
        border += `${border ? 'L' : ''}${round(middle + way * random(5, 17))} ${round(y)}`;

    const land = ({ place, hue }, i) => {
        const edge = i * width,
            x = round(middle + (i ? 1 : -1) * width * 0.255),
            sky = ground - 170;
        const tower = (far, foot, size) =>
            figure('stone-tower', hue, x + far, ground + foot - size * 0.46, size, {
                plain: true,
                ink: 15,
                depth: 0.3,
            });
        return clip(
            `<path d="M${edge} -20L${border}L${edge} ${height + 20}z"/>`,
            drawLandscape(place, width, height, {
                horizon: (ground - 40) / height,
                name: `gate${place}`,
                sun: x / width,
            }) +
                rays(x, sky, 420, 16, `hsl(${hue} 95% 80%)`, 0.5, 0.1, 0.42) +
                glow(x, sky, 230, `hsl(${hue} 95% 75%)`, 0.9) +
                tower(-86, -14, 146) +
                tower(86, -14, 146) +
                `<ellipse cx="${x}" cy="${ground + 12}" rx="132" ry="16" fill="#000" opacity=".4"/>` +
                tower(0, 14, 238),
        );
    };
    const ember = [
        ['#ff9a4a', 0, 0],
        ['#ff9a4a', 0.5, 0.5],
        ['#ff9a4a', 1, 0],
    ];
    const fire = [
        ['#3a1206', 14],
        ['#ff8a3a', 7],
        ['#fff3b8', 3],
    ];
    return (
        camps.map(land).join('') +
        box(middle - 100, 0, 200, height, 0, shade(ember, 1, 0)) +
        fire
            .map(
                ([colour, wide]) =>
                    `<path d="M${border}" fill="none" stroke="${colour}" stroke-width="${wide}" stroke-linejoin="round"/>`,
            )
            .join('') +
        vignette(width, height, 0.55)
    );
}

// What is left of a tower: dark, and still smoking.
function ruin({ silhouette, hue, size: [width, height] }) {
    const [x, y, side] = [width / 2, height / 2, Math.min(width, height) * 0.92];
    return (
        [0, 1, 2].map(i => glow(x + 14 - i * 9, y - 18 - i * 18, 34 - i * 5, '#1a1210', 0.55 - i * 0.13)).join('') +
        figure(silhouette, hue, x, y, side, { plain: true, depth: 0.3 }) +
        flat(silhouette, x, y, side, '#1d120c', 'opacity=".5"')
    );
}

module.exports = { warGate, ruin };
