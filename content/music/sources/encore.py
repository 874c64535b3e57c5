"""python3 encore.py, after build.py result_win story_everyday: ../result_encore.ogg, the fanfare and then the everyday piece, which loops from 5.0 s."""
import os, subprocess
import numpy as np
from render import SR
from build import WORK, OUT


def wav(name):
    raw = subprocess.run(['sox', f'{WORK}/{name}.wav', '-t', 'f32', '-'], check=True, capture_output=True).stdout
    return np.frombuffer(raw, '<f4').reshape(-1, 2).astype(float)


win, rest = wav('result_win'), wav('story_everyday')
n, f = 5 * SR, int(1.0 * SR)
win = win[:n].copy()
win[-f:] *= (np.cos(np.linspace(0, np.pi, f)) * .5 + .5)[:, None]      # silent at 5.0 s: nothing of it comes back with the loop
tmp = f'{WORK}/result_encore.wav'
subprocess.run(['sox', '-V1', '-t', 'f32', '-r', str(SR), '-c', '2', '-', '-b', '16', '-e', 'signed', tmp, 'dither'],
               input=np.concatenate([win, rest]).astype('<f4').tobytes(), check=True)
subprocess.run(['oggenc', '-Q', '-q', '4', '-t', 'Standing Ovation, and Home', '-a', 'KITRA', '-c', f'LOOPSTART={n}', '-o', f'{OUT}/result_encore.ogg', tmp], check=True)
