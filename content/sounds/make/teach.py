#!/usr/bin/python3
"""Teaches the net of net.py with English sentences read by both readers. Only needed when readers.py changes.
Use: teach.py     about 8 minutes on 8 cores, 3 GB of memory; writes map.npz"""
import os
import re
import tempfile
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path

import numpy as np

from net import around, convert
from readers import BANDS, ORDER, mel, prepare_espeak, read_english, read_foreign
from singer import RATE, basis

BOOKS = ("literature", "people", "fortunes", "humorists", "food", "pets")
BENDS = (.74, .8, .86, .92, 1.1, 1.2)
SENTENCES = 800


def match(a, b):
    """For each step of a the step of b that sounds like it."""
    far = np.sqrt(np.maximum((a ** 2).sum(1)[:, None] + (b ** 2).sum(1) - 2 * a @ b.T, 0))
    cost, back = np.full(len(b), 1e9), np.zeros(far.shape, int)
    cost[0] = 0
    for n in range(len(a)):
        ways = np.stack([cost + .3, np.r_[1e9, cost[:-1]], np.r_[1e9, 1e9, cost[:-2]] + .3, np.r_[1e9, 1e9, 1e9, cost[:-3]] + .6])
        back[n] = ways.argmin(0)
        cost = ways.min(0) + far[n]
    at, steps = len(b) - 1, np.zeros(len(a), int)
    for n in range(len(a) - 1, -1, -1):
        steps[n] = at
        at = max(0, at - back[n][at])
    return steps


def pairs(job):
    """Each sentence as it is, and once more with all frequencies moved on both sides: so the net meets vowels that English lacks."""
    texts, home = job
    out, w = [], np.linspace(0, np.pi, 400)
    with tempfile.TemporaryDirectory() as tmp:
        for n, (text, (cepstra, melody)) in enumerate(zip(texts, read_english(texts, tmp))):
            for bend in (1, BENDS[n % 6]):
                seen = read_foreign(text, "en-us", home, str(os.getpid()), 1, bend)[0]
                moved = cepstra @ (basis(np.minimum(w / bend, np.pi)) @ np.linalg.pinv(basis(w)))
                out.append((seen, moved, melody > 0))
    return out


def spread(parts):
    whole = np.vstack(parts)
    return np.stack([whole.mean(0), whole.std(0) + 1e-3])


def teach(data, rounds=(4, 4, 24)):
    import torch
    torch.manual_seed(1)
    torch.set_num_threads(4)
    seen, made = spread([d[0] for d in data]), spread([d[1] for d in data])

    # The first time, sentences are lined up by a rough likeness; afterwards by what the net has learnt.
    dct = np.cos(np.pi * np.outer(np.arange(1, 14), np.arange(BANDS) + .5) / BANDS)
    centres = np.pi * (np.exp(np.linspace(mel(60), mel(9000), BANDS + 2)[1:-1] / 1127) - 1) * 700 / (RATE / 2)

    def rough(loudness):
        c = np.hstack([loudness.mean(1, keepdims=True), loudness @ dct.T / BANDS])
        return (c - c.mean(0)) / c.std(0)

    def line_up(how):                                   # a sentence and its moved copy keep the same time
        return [steps for s, c, _ in data[::2] for steps in [how(s, c)] * 2]

    lines = line_up(lambda s, c: match(rough(s[:, :BANDS]), rough(2 * c @ basis(centres))))
    x = torch.tensor(np.vstack([around((d[0] - seen[0]) / seen[1])[::3] for d in data]), dtype=torch.float32)
    sizes = (x.shape[1], 288, 288, ORDER + 1)
    layers = [torch.nn.Linear(a, b) for a, b in zip(sizes, sizes[1:])]
    net = torch.nn.Sequential(layers[0], torch.nn.ReLU(), layers[1], torch.nn.ReLU(), layers[2])
    weight = torch.tensor(1 / (1 + .05 * np.arange(ORDER)), dtype=torch.float32)
    tone_loss = torch.nn.functional.binary_cross_entropy_with_logits
    for n, epochs in enumerate(rounds):
        goals = [np.hstack([(c[j] - made[0]) / made[1], v[j][:, None]])[::3] for (_, c, v), j in zip(data, lines)]
        y = torch.tensor(np.vstack(goals), dtype=torch.float32)
        batches = len(x) // 2048
        optimizer = torch.optim.AdamW(net.parameters(), 2e-3)
        plan = torch.optim.lr_scheduler.OneCycleLR(optimizer, 2e-3, total_steps=epochs * batches + 1)
        for _ in range(epochs):
            total = 0
            for i in torch.randperm(len(x)).split(2048)[:batches]:
                out = net(x[i])
                loss = ((out[:, :ORDER] - y[i, :ORDER]).abs() * weight).mean() + .2 * tone_loss(out[:, ORDER], y[i, ORDER])
                optimizer.zero_grad()
                loss.backward()
                optimizer.step()
                plan.step()
                total += loss.item()
        print("round", n + 1, "loss %.3f" % (total / batches), flush=True)
        saved = dict(seen=seen, made=made)
        for k, layer in enumerate(layers):
            saved[f"w{k}"] = layer.weight.detach().numpy().astype(np.float16)
            saved[f"b{k}"] = layer.bias.detach().numpy().astype(np.float16)
        if n < 2:
            lines = line_up(lambda s, c: match((convert(saved, s)[0] - made[0]) / made[1], (c - made[0]) / made[1]))
    return saved


def main():
    book = "\n".join(Path("/usr/share/games/fortunes", name).read_text(errors="ignore") for name in BOOKS)
    plain = r"\b[A-Z][a-z]*(?: [a-z]+,?){4,11}[.!?]"    # only practised on: nothing of them is kept
    texts = sorted(set(re.findall(plain, re.sub(r"\s+", " ", book))))
    texts = texts[::max(1, len(texts) // SENTENCES)][:SENTENCES]
    with tempfile.TemporaryDirectory() as home:
        prepare_espeak(home)
        with ProcessPoolExecutor() as pool:
            data = sum(pool.map(pairs, [(texts[n::16], home) for n in range(16)]), [])
    np.savez_compressed(Path(__file__).with_name("map.npz"), **teach(data))


if __name__ == "__main__":
    main()
