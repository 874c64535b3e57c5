"""python3 rivals.py - further takes of what the rivals call out in a duel, from their first ones."""
import glob, os, subprocess
import numpy as np
from files import encode

VOICES = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'voice')
# Cents up and tempo of the takes 2 and 3.
TAKES = {'neutral': 3, 'happy': 3, 'shout': 3, 'surprised': 2}
HOW = {2: (260, 1.12), 3: (-210, 0.9)}

for who in sorted(glob.glob(os.path.join(VOICES, 'rival_*'))):
    for mood, takes in TAKES.items():
        for take in range(2, takes + 1):
            cents, tempo = HOW[take]
            raw = subprocess.run(['sox', os.path.join(who, mood + '_short.ogg'), '-t', 'f32', '-', 'pitch', str(cents), 'tempo', '-s', str(tempo)],
                                 check=True, capture_output=True).stdout
            encode(np.frombuffer(raw, '<f4').astype(float), os.path.join(who, '%s_short_%d.ogg' % (mood, take)), -6.0)
