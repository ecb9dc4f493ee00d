"""From mel-cepstra and a melody to sound: one pulse for each swing of the voice, with breath above 5 kHz."""
import numpy as np

from readers import ORDER

RATE = 32000                            # slt's own
HOP = 160
ALPHA = .45                             # how slt's cepstra bend the frequency scale
FFT = 2048


def basis(w):
    """cepstra @ basis(w) is the loudness (log) at the frequencies w (0 to pi)."""
    return np.cos(np.outer(np.arange(ORDER), w + 2 * np.arctan(ALPHA * np.sin(w) / (1 - ALPHA * np.cos(w)))))


def pulse_shape(loudness):
    """The spectrum with this loudness whose sound comes as early as can be (minimum phase)."""
    c = np.fft.irfft(loudness)
    c[1:FFT // 2] *= 2
    c[FFT // 2 + 1:] = 0
    return np.fft.rfft(c)


def sing(cepstra, melody, up, width, mouth, seed=1):
    """up: half-tones; width: of the melody; mouth: above 1 is smaller."""
    random, count, voiced = np.random.default_rng(seed), len(melody), melody > 0
    middle, steps = np.median(melody[voiced]), np.arange(count)
    line = np.interp(steps, steps[voiced], middle + (melody[voiced] - middle) * width + up * np.log(2) / 12)
    soft = np.hanning(11)[1:-1]
    line = np.convolve(np.pad(line, 4, "edge"), soft / soft.sum(), "valid")

    shape = cepstra @ basis(np.minimum(np.pi * np.arange(FFT // 2 + 1) / (FFT // 2) / mouth, np.pi))
    frequency = np.fft.rfftfreq(FFT, 1 / RATE)
    breath = .03 + .97 / (1 + np.exp((5200 - frequency) / 700))
    out, at, shake = np.zeros((count + 20) * HOP + FFT), 0.0, 0.0
    while at < (count - 1) * HOP:
        n, part = int(at / HOP), at / HOP % 1
        shake = .7 * shake + .0012 * random.normal()
        period = RATE / 400
        if voiced[n]:
            period = RATE / np.exp((1 - part) * line[n] + part * line[n + 1]) * (1 + shake)
        noise = np.zeros(FFT)
        noise[:round(period)] = random.normal(size=round(period))
        pulse = np.fft.rfft(noise)
        if voiced[n]:
            pulse = np.sqrt(period) * np.sqrt(1 - breath ** 2) + pulse * breath
        spectrum = pulse_shape((1 - part) * shape[n] + part * shape[n + 1])
        late = 2j * np.pi * frequency / RATE * (at % 1)
        out[int(at):int(at) + FFT] += np.fft.irfft(np.exp(spectrum - late) * pulse)
        at += period
    return out[:count * HOP]
