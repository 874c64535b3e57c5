/*
 * Takes one lot through three steps that its list calls: open, tremble and change. Init dresses it
 * in PrevRarityEffectType, the light that it may pretend to have, and the change swaps in
 * RarityEffectType. Tremble and change do nothing unless IsPromotion is set. Init must run first,
 * since the later steps read the data that it stores.
 */
namespace KITRA.Gacha.Result;

using KITRA.CardCutin.Loader;
using KITRA.Gacha.Animation;
using KITRA.Gacha.Direction;
using KITRA.Gacha.Loader;
using Light = KITRA.Gacha.Direction.DirectionData.RareEffectType;

/// <summary>One drawn lot in the row: closed under its sign, then open with the card's sin, and at last in its real rarity's light.</summary>
public sealed class ResultText : UIBase
{
    public required ResultTextAnimation anim;
    public required Picture halo,
        letter,
        sign,
        back,
        sheet,
        front,
        textImage;
    public required Node changeRareObj,
        sparks;

    DirectionData directionData = null!;
    Action? onResultWordSE;
    Routine? coOpen;

    /// <summary>
    /// The routine counts too: during its delay the clip has not started, and a letter still
    /// waiting for its turn would otherwise seem finished.
    /// </summary>
    public bool IsPlayingAnimation => anim.IsPlaying || coOpen is { IsRunning: true };

    public void Init(char c, DirectionData data, Action? onOpened)
    {
        directionData = data;
        onResultWordSE = onOpened;
        sign.Sprite = GachaLoader.GetRuneTextSprite(c);
        // A lot for which no sin sprite is found shows the item picture instead.
        textImage.Sprite = CardCutinLoader.GetAttributeSprite((int)data.SinsType) ?? GachaLoader.GetAttributeItemSprite();
        SetEffectType(data.PrevRarityEffectType);
    }

    public void PlayTextOpen(float delay) => coOpen = StartRoutine(Open(delay));

    IEnumerator Open(float delay)
    {
        yield return Wait.Seconds(delay);
        anim.PlayTextOpen(OnResultTextOpen);
    }

    public void Tremble()
    {
        if (directionData.IsPromotion)
            anim.PlayTextTremble();
    }

    public void PlayTextChange()
    {
        if (directionData.IsPromotion)
            anim.PlayTextChange(OnResultTextChange);
    }

    void OnResultTextOpen()
    {
        changeRareObj.Active = directionData.IsPromotion;
        onResultWordSE?.Invoke();
        // A promoted letter opens in a lower light, so its noise waits for OnResultTextChange.
        if (directionData.PrevRarityEffectType == Light.SSR)
            NoiseAnimation.Call_Noise?.Invoke();
    }

    void OnResultTextChange()
    {
        SetEffectType(directionData.RarityEffectType);
        NoiseAnimation.Call_Noise?.Invoke();
    }

    void SetEffectType(Light light)
    {
        halo.Sprite = DirectionData.SpriteOf("halo", light);
        letter.Sprite = DirectionData.SpriteOf("letter", light);
        back.Sprite = DirectionData.SpriteOf("open", light, "-back");
        sheet.Sprite = DirectionData.SpriteOf("open", light, "-sheet");
        front.Sprite = DirectionData.SpriteOf("open", light, "-front");
        // Relies on the order of the enum: SR and SSR spark, while Item, N and R do not.
        sparks.Active = light >= Light.SR;
    }
}
