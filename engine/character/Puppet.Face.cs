namespace Engine;

public sealed partial class Puppet
{
    const float CloseTime = .07f,
        OpenTime = .14f,
        FadeTime = .12f;

    // In the order of PuppetFeature: what is shown, what it comes from, and since when.
    readonly string[] shown = ["open", "neutral", "closed", "down"];
    readonly string[] faded = ["open", "neutral", "closed", "down"];
    readonly float[] changed = [-1, -1, -1, -1];
    float lids,
        nextBlink,
        blinkUntil,
        mouth;

    /// <summary>How far speech opens the mouth, 0 to 1; set it anew each frame while the person speaks.</summary>
    public float Voice { get; set; }

    void StartFace() => nextBlink = 1 + random.NextSingle() * 3;

    void AdvanceFace(float seconds)
    {
        for (var f = PuppetFeature.Eyes; f <= PuppetFeature.Fringe; f++)
        {
            var wanted = Wanted(f);
            if (wanted == shown[(int)f])
                continue;
            faded[(int)f] = shown[(int)f];
            shown[(int)f] = wanted;
            changed[(int)f] = time;
        }
        Blink(seconds);
        // Lips open faster than they close.
        var goal = Math.Clamp(Voice, 0, 1);
        mouth += (goal - mouth) * (1 - MathF.Exp(-seconds * (goal > mouth ? 38 : 20)));
        // Who speaks moves: the head stresses what is loud.
        pose[PuppetChannel.Nod] -= .22f * mouth;
        pose[PuppetChannel.Lift] += 2.5f * mouth;
    }

    // Gestures decide over postures, and those over the face that was asked for.
    string Wanted(PuppetFeature feature, int slotCount = MainSlots + DifferenceSlots)
    {
        for (var i = slotCount - 1; i >= 0; i--)
        {
            ref readonly var s = ref slots[i];
            if (s.Motion is not { } motion || !motion.IsMain && !motion.Loops && time - s.Start > motion.Length)
                continue;
            if (motion.Shown(s.IsMirrored == true ? Opposite(feature) : feature, time - s.Start) is { } shown)
                return shown;
        }
        return feature switch
        {
            PuppetFeature.Eyes => "open",
            PuppetFeature.Brows => "neutral",
            PuppetFeature.Mouth => "closed",
            PuppetFeature.Fringe => "down",
            _ => "",
        };
    }

    static PuppetFeature Opposite(PuppetFeature feature) =>
        feature switch
        {
            PuppetFeature.Left => PuppetFeature.Right,
            PuppetFeature.Right => PuppetFeature.Left,
            _ => feature,
        };

    void Blink(float seconds)
    {
        if (time >= nextBlink)
        {
            blinkUntil = time + CloseTime + .03f;
            // Now and then somebody blinks twice.
            nextBlink = time + (random.NextSingle() < .15f ? .32f : 1.6f + 4.5f * random.NextSingle());
        }
        // New eyes come out from behind the lids, never out of thin air.
        var shut = time < blinkUntil || shown[0] != "open";
        lids = Math.Clamp(lids + seconds / (shut ? CloseTime : -OpenTime), 0, 1);
    }

    /// <summary>For a still picture: the eyes are open or shut, not halfway.</summary>
    public void EndBlink()
    {
        blinkUntil = time;
        lids = shown[(int)PuppetFeature.Eyes] == "open" ? 0 : 1;
        stale = true;
    }

    float Lids => Math.Clamp(Math.Max(lids, pose[PuppetChannel.Lids]), 0, 1);

    // The wide mouth laughs, so nobody speaks with it who is not in the mood.
    bool IsGlad => shown[(int)PuppetFeature.Mouth] is "smile" or "open_wide";

    /// <summary>How much of a part is drawn: features by what is shown, all others always.</summary>
    float Visible(in PuppetMesh.Range part) =>
        part.Feature switch
        {
            PuppetFeature.Eyes => part.Name
            == (
                Lids < .72f ? "open"
                : shown[0] == "open" ? "closed"
                : shown[0]
            )
                ? 1
                : 0,
            PuppetFeature.Left => part.Name == left.Shown.Name ? 1 : 0,
            PuppetFeature.Right => part.Name == right.Shown.Name ? 1 : 0,
            PuppetFeature.Mouth when mouth > .1f => part.Name == (mouth < .55f || !IsGlad ? "open_small" : "open_wide") ? 1 : 0,
            { } feature => Fade((int)feature, part.Name),
            _ => 1,
        };

    float Fade(int feature, string name)
    {
        var part = Math.Clamp((time - changed[feature]) / FadeTime, 0, 1);
        // The new drawing covers the old one first, so that no skin shines through in the middle.
        return name == shown[feature] ? Math.Min(1, part * 2)
            : name == faded[feature] && part < 1 ? Math.Min(1, 2 - part * 2)
            : 0;
    }
}
