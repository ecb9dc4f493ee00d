"""The small net that turns what espeak-ng says into the sound of slt. teach.py makes its file."""
import numpy as np

from readers import ORDER

AROUND = (-12, -8, -5, -3, -1, 0, 1, 3, 5, 8, 12)       # the steps that it looks at


def around(seen):
    steps = np.clip(np.arange(len(seen))[:, None] + np.array(AROUND), 0, len(seen) - 1)
    return seen[steps].reshape(len(seen), -1)


def convert(net, seen):
    """Mel-cepstra, and where there is a tone."""
    x = around((seen - net["seen"][0]) / net["seen"][1])
    for n in range(3):
        x = x @ net[f"w{n}"].astype(float).T + net[f"b{n}"]
        if n < 2:
            x = np.maximum(x, 0)
    return x[:, :ORDER] * net["made"][1] + net["made"][0], x[:, ORDER] > 0
