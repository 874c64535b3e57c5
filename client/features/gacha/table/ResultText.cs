namespace KITRA.Gacha.Result;

using System.Collections;
using Engine;
using KITRA.CardCutin.Loader;
using KITRA.Gacha.Animation;
using KITRA.Gacha.Direction;
using KITRA.Gacha.Loader;
using Light = KITRA.Gacha.Direction.DirectionData.RareEffectType;

/// <summary>One drawn lot in the row: closed under its sign, then open with the card's sin, and at last in its real rarity's light.</summary>
public sealed class ResultText : UIBase
{
    public ResultTextAnimation anim = null!;
    public Picture? halo,
        letter,
        sign,
        back,
        sheet,
        front,
        textImage;
    public Node? changeRareObj,
        sparks;

    DirectionData directionData = null!;
    Action? onResultWordSE;
    Routine? coOpen;

    public bool IsPlayingAnimation => anim.IsPlaying || coOpen is { IsRunning: true };

    public void Init(char c, DirectionData data, Action? onOpened)
    {
        directionData = data;
        onResultWordSE = onOpened;
        SetSprite(sign, GachaLoader.GetRuneTextSprite(c));
        SetSprite(textImage, CardCutinLoader.GetAttributeSprite((int)data.SinsType) ?? GachaLoader.GetAttributeItemSprite());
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
        SetActive(changeRareObj, directionData.IsPromotion);
        onResultWordSE?.Invoke();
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
        SetSprite(halo, DirectionData.SpriteOf("halo", light));
        SetSprite(letter, DirectionData.SpriteOf("letter", light));
        SetSprite(back, DirectionData.SpriteOf("open", light, "-back"));
        SetSprite(sheet, DirectionData.SpriteOf("open", light, "-sheet"));
        SetSprite(front, DirectionData.SpriteOf("open", light, "-front"));
        SetActive(sparks, light >= Light.SR);
    }
}
