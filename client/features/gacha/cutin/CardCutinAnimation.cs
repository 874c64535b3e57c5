namespace KITRA.CardCutin;

using VemraUtil.Animation;

/// <summary>The clips of the cut-in; each can be cut short.</summary>
public sealed class CardCutinAnimation : AnimationBase
{
    const string CardNormalInClipName = "Cutin_Card_Nomal_In",
        CardRareInClipName = "Cutin_Card_Rare_In",
        SkillLvUpClipName = "Cutin_Skill_LVUP",
        ItemChangeClipName = "Cutin_Item_Change",
        CardPartsClipName = "Cutin_Card_Parts_In",
        ItemClipName = "Cutin_Card_Item_In";

    string lastClip = "";

    public Operation PlayCardNormalIn() => Begin(CardNormalInClipName);

    public Operation PlayCardRareIn() => Begin(CardRareInClipName);

    public Operation PlaySkillLvUp() => Begin(SkillLvUpClipName, SeId.CardDuplicateLvUp);

    public Operation PlayItemChange() => Begin(ItemChangeClipName, SeId.CardDuplicateSand);

    public Operation PlayCardPartsIn() => Begin(CardPartsClipName);

    public Operation PlayItemIn() => Begin(ItemClipName);

    public void Skip() => SkipAnimation(lastClip);

    public void SkipSkillUp() => SkipAnimation(SkillLvUpClipName, SeId.CardDuplicateLvUp);

    public void SkipItemChange() => SkipAnimation(ItemChangeClipName, SeId.CardDuplicateSand);

    void SkipAnimation(string clipName, SeId sound = SeId.Invalid)
    {
        if (!SePlayer.IsPlaying(sound))
            SePlayer.PlaySE(sound, false);
        cachedAnm?.Stop();
        Skip(clipName);
    }

    Operation Begin(string clipName, SeId sound = SeId.Invalid)
    {
        lastClip = clipName;
        SePlayer.PlaySE(sound, false);
        return Play(clipName);
    }
}
