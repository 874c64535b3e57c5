namespace KITRA.Gacha.Direction;

using Light = DirectionData.RareEffectType;

/// <summary>The letters on the table, each under a sign.</summary>
public sealed class VillaTexts : UIBase
{
    const string Signs = "abcdefghijklmnopqrstuvwxyz12";

    public List<DirectionText> dirTexts = [];

    readonly List<Node> cloneObjs = [];

    public DirectionText Find(char sign) => dirTexts[Signs.IndexOf(sign)];

    /// <summary>A sign that comes again gets a second letter, laid askew on the first.</summary>
    public void PlayTextSelect(char c, Light effectType, bool isDuplicate)
    {
        var letter = Find(c);
        if (isDuplicate)
        {
            letter = Instantiate(letter, letter.Node.Parent)!;
            letter.Node.AnchoredPosition += new System.Numerics.Vector2(22, 14);
            letter.Node.Rotation -= 10;
            cloneObjs.Add(letter.Node);
        }
        letter.SetLight(effectType);
        letter.PlaySelectText(c);
    }

    public void Skip() => dirTexts.ForEach(letter => letter.StopAnimation());

    public void Clear()
    {
        cloneObjs.ForEach(clone => clone.Destroy());
        cloneObjs.Clear();
        dirTexts.ForEach(letter => letter.Node.Active = false);
    }
}

/// <summary>One letter on the table, shown once the glass has lit it.</summary>
public sealed class DirectionText : UIBase
{
    public required Picture halo,
        rise,
        letter,
        sign;
    public required ClipPlayer anim;
    public required Node light;
    public required Particles sparks;

    /// <summary>Its clip plays when it is shown.</summary>
    public void PlaySelectText(char c)
    {
        sign.Sprite = Loader.GachaLoader.GetRuneTextSprite(c);
        Node.Active = true;
    }

    public void StopAnimation()
    {
        if (anim.IsPlaying && anim["Gacha_Text_Select"] is { } clip)
            clip.Time = clip.Length;
    }

    public void SetLight(Light effectType)
    {
        halo.Sprite = DirectionData.SpriteOf("halo", effectType);
        rise.Sprite = DirectionData.SpriteOf("rise", effectType);
        letter.Sprite = DirectionData.SpriteOf("letter", effectType);
        sparks.Node.Active = effectType >= Light.SR;
        light.Scale = new(effectType == Light.SSR ? 1.22f : 1);
    }
}
