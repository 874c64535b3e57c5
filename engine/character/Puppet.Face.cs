namespace Engine;

public sealed partial class Puppet
{
    const float CloseTime = .07f,
        OpenTime = .14f,
        FadeTime = .12f;

    // In the order of PuppetFeature: what is shown, what it comes from, and since when.
    readonly string[] _shown = ["open", "neutral", "closed"];
    readonly string[] _faded = ["open", "neutral", "closed"];
    readonly float[] _changed = [-1, -1, -1];
    float _lids,
        _nextBlink,
        _blinkUntil,
        _mouth;

    /// <summary>How far speech opens the mouth, 0 to 1; set it anew each frame while the person speaks.</summary>
    public float Voice { get; set; }

    void StartFace() => _nextBlink = 1 + _random.NextSingle() * 3;

    void AdvanceFace(float seconds)
    {
        for (var f = PuppetFeature.Eyes; f <= PuppetFeature.Mouth; f++)
        {
            string wanted = Wanted(f);
            if (wanted == _shown[(int)f])
                continue;
            _faded[(int)f] = _shown[(int)f];
            _shown[(int)f] = wanted;
            _changed[(int)f] = _time;
        }
        Blink(seconds);
        // Lips open faster than they close.
        float goal = Math.Clamp(Voice, 0, 1);
        _mouth += (goal - _mouth) * (1 - MathF.Exp(-seconds * (goal > _mouth ? 38 : 20)));
        // Who speaks moves: the head stresses what is loud.
        _pose[PuppetChannel.Nod] -= .22f * _mouth;
        _pose[PuppetChannel.Lift] += 2.5f * _mouth;
    }

    // Gestures decide over postures, and those over the face that was asked for.
    string Wanted(PuppetFeature feature)
    {
        for (int i = _slots.Length - 1; i >= 0; i--)
        {
            ref readonly var s = ref _slots[i];
            if (s.Motion is not { } motion || !motion.IsMain && !motion.Loops && _time - s.Start > motion.Length)
                continue;
            if (motion.Shown(feature, _time - s.Start) is { } shown)
                return shown;
        }
        return feature switch
        {
            PuppetFeature.Eyes => "open",
            PuppetFeature.Brows => "neutral",
            _ => "closed",
        };
    }

    void Blink(float seconds)
    {
        if (_time >= _nextBlink)
        {
            _blinkUntil = _time + CloseTime + .03f;
            // Now and then somebody blinks twice.
            _nextBlink = _time + (_random.NextSingle() < .15f ? .32f : 1.6f + 4.5f * _random.NextSingle());
        }
        // New eyes come out from behind the lids, never out of thin air.
        bool shut = _time < _blinkUntil || _shown[0] != "open";
        _lids = Math.Clamp(_lids + seconds / (shut ? CloseTime : -OpenTime), 0, 1);
    }

    float Lids => Math.Clamp(Math.Max(_lids, _pose[PuppetChannel.Lids]), 0, 1);

    /// <summary>How much of a part is drawn: eyes, brows and mouths by what is shown, all others always.</summary>
    float Visible(in PuppetMesh.Range part) =>
        part.Feature switch
        {
            PuppetFeature.Eyes => part.Name
            == (
                Lids < .72f ? "open"
                : _shown[0] == "open" ? "closed"
                : _shown[0]
            )
                ? 1
                : 0,
            PuppetFeature.Mouth when _mouth > .1f => part.Name == (_mouth < .55f ? "open_small" : "open_wide") ? 1 : 0,
            { } feature => Fade((int)feature, part.Name),
            _ => 1,
        };

    float Fade(int feature, string name)
    {
        float part = Math.Clamp((_time - _changed[feature]) / FadeTime, 0, 1);
        // The new drawing covers the old one first, so that no skin shines through in the middle.
        return name == _shown[feature] ? Math.Min(1, part * 2)
            : name == _faded[feature] && part < 1 ? Math.Min(1, 2 - part * 2)
            : 0;
    }
}
