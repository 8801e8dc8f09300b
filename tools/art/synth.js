// The synthesizer behind all sounds and music: instruments, reverb, loudness and WAV files.
const { dice } = require('./draw');

const RATE = 44100,
    TURN = 2 * Math.PI;
const NOTES = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };
// The frequency of a note such as "A4" (440 Hz), "F#3" or "Bb3". A number is returned as it is.
function pitch(note) {
    if (typeof note === 'number') return note;
    const [, letter, sign, octave] = note.match(/^([A-G])([#b]?)(\d)$/);
    return 440 * Math.pow(2, (NOTES[letter] + (sign === '#') - (sign === 'b') - 9) / 12 + Number(octave) - 4);
}

// Soft clipping: linear up to STRAIGHT, then ever flatter, at most 0.96.
const STRAIGHT = 0.6;
const bent = sample => {
    const over = Math.abs(sample) - STRAIGHT;
    return over <= 0 ? sample : Math.sign(sample) * (STRAIGHT + 0.36 * Math.tanh(over / 0.36));
};

function filtered(samples, [b0, b1, b2, a1, a2]) {
    let x1 = 0,
        x2 = 0,
        y1 = 0,
        y2 = 0;
    return samples.map(x => {
        const y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        x2 = x1;
        x1 = x;
        y2 = y1;
        y1 = y;
        return y;
    });
}

// High-pass filter that imitates a phone's small loudspeaker, which plays hardly anything below 500 Hz.
const small = side => filtered(side, [0.95087, -1.90173, 0.95087, -1.89931, 0.90415]);

// The loudness of the loudest 0.4 seconds in dB, weighted as the ear does: high notes count more than low ones.
function loudness(sides) {
    const window = Math.round(0.4 * RATE),
        heard = sides.map(side =>
            filtered(filtered(side, [1.53084, -2.65098, 1.16908, -1.66366, 0.7126]), [1, -2, 1, -1.98917, 0.9892]),
        );
    let sum = 0,
        most = 1e-12;
    for (let i = 0; i < heard[0].length; ++i) {
        for (const side of heard) sum += side[i] ** 2 - (i < window ? 0 : side[i - window] ** 2);
        most = Math.max(most, sum);
    }
    return 10 * Math.log10(most / window);
}

// A recording of a fixed length. In a loop, notes that last past the end continue at the beginning.
class Recording {
    constructor(seconds, { loop = false, stereo = loop } = {}) {
        this.length = Math.round(seconds * RATE);
        this.loop = loop;
        this.sides = [...Array(stereo ? 2 : 1)].map(() => new Float32Array(this.length));
    }

    // Mixes in a sound. `wave(t, i)` returns the sample at t seconds. The sound is faded in and out, to avoid clicks.
    add(at, seconds, volume, wave, { pan = 0, attack = 0.004, release = 0.03 } = {}) {
        const start = Math.round(at * RATE),
            count = Math.round(seconds * RATE);
        const gains = this.sides.length === 2 ? [Math.min(1, 1 - pan), Math.min(1, 1 + pan)] : [1];
        for (let i = 0; i < count; ++i) {
            const place = this.loop ? (start + i) % this.length : start + i;
            if (place >= this.length) break;
            const t = i / RATE,
                edge = Math.min(1, t / attack, (seconds - t) / release);
            const sample = wave(t, i) * volume * edge;
            this.sides.forEach((side, k) => {
                side[place] += sample * gains[k];
            });
        }
        return this;
    }

    // Reverb: a few feedback delays with a low-pass filter.
    echo(amount = 0.25, size = 1, fade = 0.72) {
        this.sides = this.sides.map((dry, k) => {
            const wet = new Float32Array(this.length);
            for (const delay of [0.0297, 0.0371, 0.0411, 0.0437]) {
                const line = new Float32Array(Math.round((delay + k * 0.0011) * size * RATE));
                let soft = 0,
                    at = 0;
                for (let round = this.loop ? 0 : 1; round < 2; ++round)
                    for (let i = 0; i < this.length; ++i) {
                        soft += (line[at] - soft) * 0.45;
                        if (round) wet[i] += soft;
                        line[at] = dry[i] + soft * fade;
                        at = (at + 1) % line.length;
                    }
            }
            return dry.map((sample, i) => sample + wet[i] * amount * 0.25);
        });
        return this;
    }

    // Makes low sounds audible on a phone: amplifies what they have above 500 Hz, until a small
    // loudspeaker loses at most `loss` dB.
    carry(loss = 4) {
        for (let round = 0; round < 6; ++round) {
            const upper = this.sides.map(small),
                missing = loudness(this.sides) - loudness(upper) - loss;
            if (missing <= 0.1) break;
            const more = Math.pow(10, missing / 20) - 1;
            this.sides = this.sides.map((side, k) => side.map((sample, i) => sample + upper[k][i] * more));
        }
        return this;
    }

    // Returns the WAV file, with its loudest moment at `level` dB. Peaks that would not fit are soft-clipped. Sounds
    // that don't repeat are faded out at the end.
    wav(level) {
        let gain = 1,
            sides = this.sides;
        for (let round = 0; round < 5; ++round) {
            gain *= Math.pow(10, (level - loudness(sides)) / 20);
            sides = this.sides.map(side => side.map(sample => bent(sample * gain)));
        }
        const channels = this.sides.length,
            file = Buffer.alloc(44 + this.length * channels * 2),
            fade = RATE * 0.02;
        file.write('RIFF', 0);
        file.writeUInt32LE(file.length - 8, 4);
        file.write('WAVEfmt ', 8);
        file.writeUInt32LE(16, 16);
        [1, channels].forEach((value, i) => file.writeUInt16LE(value, 20 + i * 2));
        file.writeUInt32LE(RATE, 24);
        file.writeUInt32LE(RATE * channels * 2, 28);
        file.writeUInt16LE(channels * 2, 32);
        file.writeUInt16LE(16, 34);
        file.write('data', 36);
        file.writeUInt32LE(this.length * channels * 2, 40);
        for (let i = 0; i < this.length; ++i) {
            const end = this.loop ? 1 : Math.min(1, (this.length - 1 - i) / fade);
            sides.forEach((side, k) =>
                file.writeInt16LE(Math.round(side[i] * end * 32767), 44 + (i * channels + k) * 2),
            );
        }
        return file;
    }
}

const decay = (t, seconds) => Math.exp((-t * 6.9) / seconds);
const sine = (t, frequency) => Math.sin(t * frequency * TURN);

// Each instrument returns a `wave` for Recording.add.
const instruments = {
    pluck(note, seconds = 1.6, soft = 0.5) {
        // The mean of two neighbours shortens the period by half a sample. An all-pass filter delays by the part of a
        // sample that the line can't: without it high notes would be out of tune.
        const random = dice(`pluck${note}`),
            period = RATE / pitch(note) + 0.5,
            line = Float32Array.from({ length: Math.max(2, Math.floor(period - 0.1)) }, () => random(-1, 1)),
            rest = period - line.length,
            slope = (1 - rest) / (1 + rest);
        for (let round = 0; round < 2; ++round)
            line.forEach((value, i) => {
                line[i] = value * (1 - soft) + line[(i + 1) % line.length] * soft;
            });
        const loss = Math.pow(0.001, 1 / (seconds * pitch(note)));
        let at = 0,
            mean = 0,
            delayed = 0;
        return () => {
            const next = (at + 1) % line.length,
                sample = line[at],
                before = mean;
            mean = (line[at] + line[next]) * 0.5 * loss;
            delayed = before + slope * (mean - delayed);
            line[at] = delayed;
            at = next;
            return sample * 1.6;
        };
    },
    bell: (note, seconds = 1.2) => {
        const f = pitch(note);
        return t =>
            sine(t, f) * decay(t, seconds) +
            0.45 * sine(t, f * 2.76) * decay(t, seconds * 0.5) +
            0.22 * sine(t, f * 5.4) * decay(t, seconds * 0.25);
    },
    flute: note => {
        const f = pitch(note);
        return t => {
            const phase = t * f * TURN + (0.9 * Math.min(1, t * 2) * Math.sin(t * 5.2 * TURN) * f) / 900;
            return Math.sin(phase) + 0.22 * Math.sin(2 * phase) + 0.06 * Math.sin(3 * phase);
        };
    },
    strings: note => {
        const f = pitch(note),
            voices = [0.997, 1, 1.0034];
        return t =>
            voices.reduce((sum, off) => {
                let voice = 0;
                for (let k = 1; k < 7; ++k) voice += sine(t, f * off * k) / (k * k * 0.7 + 0.3);
                return sum + voice;
            }, 0) / 3;
    },
    brass: note => {
        const f = pitch(note);
        return t => {
            const open = Math.min(1, t * 14) * (0.55 + 0.45 * Math.exp(-t * 3));
            let sum = 0;
            for (let k = 1; k < 9; ++k) sum += (sine(t, f * k) / k) * Math.pow(open, k * 0.6);
            return sum * 0.8;
        };
    },
    bass: note => {
        const f = pitch(note);
        return t => (sine(t, f) + 0.3 * sine(t, f * 2) + 0.1 * sine(t, f * 3)) * decay(t, 1.6);
    },
    drum: (from = 150, to = 52, seconds = 0.5) => {
        const random = dice(`drum${from}`);
        let phase = 0;
        return t => {
            phase += ((to + (from - to) * Math.exp(-t * 26)) / RATE) * TURN;
            return Math.sin(phase) * decay(t, seconds) + random(-0.35, 0.35) * decay(t, 0.05);
        };
    },
    // Noise through a filter that slides from one pitch to another: wind, fire, blades, waves.
    noise: (from, to = from, seconds = 0.5, width = 0.6, name = 'noise') => {
        const random = dice(name + from);
        let low = 0,
            band = 0;
        return t => {
            const f =
                2 * Math.sin(Math.PI * Math.min(0.16, (from * Math.pow(to / from, Math.min(1, t / seconds))) / RATE));
            low += f * band;
            band += f * (random(-1, 1) - low - width * band);
            return band;
        };
    },
    slide: (from, to, seconds) => {
        let phase = 0;
        return t => Math.sin((phase += ((from * Math.pow(to / from, Math.min(1, t / seconds))) / RATE) * TURN));
    },
};

// An envelope that gets louder, then softer.
const swell =
    (wave, seconds, top = 0.35) =>
    (t, i) => {
        const part = t / seconds;
        return wave(t, i) * (part < top ? part / top : Math.pow(1 - (part - top) / (1 - top), 1.6));
    };
const fading = (wave, seconds) => (t, i) => wave(t, i) * decay(t, seconds);

module.exports = { Recording, ...instruments, swell, fading, decay, pitch };
