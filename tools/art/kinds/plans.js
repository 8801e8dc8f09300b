// The round table on which torn plans become a whole one, with sunken places around the middle. The client turns it
// two and a half times, so it must look the same upside down.
const { GOLD, INK, shade, light, halo, disc, glow, turned, round } = require('../draw');

const wheel = ({ size: [width], places = 6, reach = 0.64, place = 0.245 }) => {
    const half = width / 2,
        far = half * reach,
        near = half * place,
        rim = [GOLD[0], GOLD[1], GOLD[0]];
    const around = (count, make, first = 0) =>
        [...Array(count)].map((_, i) => turned(make(i), half, half, first + (360 / count) * i)).join('');
    const ring = (radius, thick, colour, more = '') =>
        `<circle cx="${half}" cy="${half}" r="${round(radius)}" fill="none" stroke="${colour}" stroke-width="${thick}" ${more}/>`;
    const tooth = `<path d="M-15 ${round(-half + 12)}L-10 ${round(-half + 2)}H10L15 ${round(-half + 12)}z" fill="${shade(GOLD)}" stroke="${INK}" stroke-width="2"/>`;
    const channel =
        `<path d="M-7 ${round(-far)}V0H7V${round(-far)}z" fill="${INK}"/>` +
        `<path d="M-4.5 ${round(-far)}V0H4.5V${round(-far)}z" fill="${shade(['#2f7fc0', '#bfeaff'])}"/>`;
    const socket =
        `<circle cy="${round(-far)}" r="${round(near + 7)}" fill="${INK}"/>` +
        `<circle cy="${round(-far)}" r="${round(near + 5.5)}" fill="${light(GOLD, 0, -far - near, 0, -far + near)}"/>` +
        `<circle cy="${round(-far)}" r="${round(near + 1)}" fill="${INK}"/>` +
        `<circle cy="${round(-far)}" r="${round(near - 0.5)}" fill="${halo(['#1c1210', ['#2c1d17', 0.7], '#4a3226'])}"/>`;
    const rune = `<path d="M0 ${round(-half * 0.46)}l5 8l-5 8l-5 -8z" fill="#8fd0ff" opacity=".8"/>`;
    return (
        disc(half, half, half - 5, '#000', 'opacity=".5"') +
        around(places * 4, () => tooth) +
        disc(half, half, half - 9, INK) +
        disc(half, half, half - 10.5, light(rim, 0, 0, width, width)) +
        disc(half, half, half - 18, INK) +
        disc(half, half, half - 19.5, halo(['#7a5138', ['#54372a', 0.6], '#2f1f18'])) +
        ring(far, 3, '#ffd98a', 'stroke-opacity=".45"') +
        ring(half * 0.4, 2, '#8fd0ff', 'stroke-opacity=".5"') +
        around(places, () => channel, 180 / places) +
        around(places, () => rune) +
        around(places, () => socket, 180 / places) +
        glow(half, half, half * 0.44, '#9fdcff', 0.6) +
        disc(half, half, half * 0.285, INK) +
        disc(half, half, half * 0.275, light(rim, 0, half * 0.7, 0, half * 1.3)) +
        disc(half, half, half * 0.245, INK) +
        disc(half, half, half * 0.238, halo(['#3f8fc9', ['#1f4f80', 0.65], '#102b49']))
    );
};

module.exports = { wheel };
