namespace KITRA.Gacha.Direction;

using KITRA.Gacha.Animation;

/// <summary>The table under the lamp: the cat, the glass, and the letters that it lights.</summary>
public sealed class DirectionTop : UIBase
{
    // By the letter's place in the draw: it begins slowly, halts twice and ends in a rush.
    static readonly float[] durations = [.6f, .6f, .3f, .3f, .3f, .15f, .15f, .15f, .15f, .15f],
        delays = [0, .3f, .9f, .15f, .15f, .9f, .1f, .1f, .1f, .1f];

    public required Planchette planchette;
    public required VillaTexts villaTexts;
    public required Picture baseTexture,
        imageLetters,
        imageLamp,
        imageLampBright;
    public required Node eyeNormalObj,
        eyeRareObj;

    /// <summary>Boards that are paid in tokens have a plainer table.</summary>
    public void Init(bool isVirtual)
    {
        var look = isVirtual ? "tokens" : "gems";
        baseTexture.Sprite = Assets.Sprite($"Gacha/table-{look}/room");
        imageLetters.Sprite = Assets.Sprite($"Gacha/table-{look}/letters");
        imageLamp.Sprite = Assets.Sprite($"Gacha/table/lamp-{look}");
        imageLampBright.Sprite = Assets.Sprite($"Gacha/table/lamp-{look}-bright");
        planchette.SetPlanchetteType(isVirtual);
        Node.Active = true;
    }

    public void SetPlanchetteRareObj(bool isRare) => planchette.SetRarePlanchette(isRare);

    public void SetSkullEye(bool isRare)
    {
        eyeRareObj.Active = isRare;
        imageLampBright.Node.Active = isRare;
        eyeNormalObj.Active = !isRare;
    }

    public IEnumerator ProcPlanchette(string gachaText, DirectionData[] directionData)
    {
        var duplicates = TextGenerator.GetDuplicateIndex(gachaText);
        foreach (var (i, sign) in gachaText.Index())
        {
            var pace = Math.Min(i, durations.Length - 1);
            yield return planchette.MovePlanchette(villaTexts.Find(sign).Node, durations[pace], delays[pace]);
            var light = directionData[i].PrevRarityEffectType;
            villaTexts.PlayTextSelect(sign, light, duplicates.Contains(i));
            var isRare = light == DirectionData.RareEffectType.SSR;
            SePlayer.PlaySE(isRare ? SeId.GachaSelectWordRare : SeId.GachaSelectWordNormal, false);
            if (isRare)
                NoiseAnimation.Call_Noise?.Invoke();
        }
    }

    /// <summary>Brings the glass and the letters to rest.</summary>
    public void Skip()
    {
        planchette.Skip();
        villaTexts.Skip();
    }

    public void Clear()
    {
        planchette.Skip();
        villaTexts.Clear();
    }
}
