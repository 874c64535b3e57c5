namespace KITRA.SceneZevevida.Modal;

using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.SceneQuest.UI;
using KITRA.Util.Sound;

/// <summary>The student file: a notebook with a character's data and a photo, close up or whole.</summary>
public sealed class ProfileModal : ReusableModal
{
    const string PathFormatProfileCharaIconScaleUp = "Zevevida/Profile/profile_ch{0:000}_1",
        PathFormatProfileCharaIconBody = "Zevevida/Profile/profile_ch{0:000}_2";
    const float FadeSeconds = .24f;

    public Text? studentNumberText,
        cvText,
        charaNameText,
        catchPhraseText,
        introductionText,
        birthDayText,
        raceText,
        lakeText,
        hateText;
    public RawPicture? viewScaleUpIllust,
        viewBodyIllust;
    public Engine.Button? illustViewButton,
        charaIllust;
    public Picture? iconViewIllust,
        emblem;
    public Sprite? spriteViewIllustScaleUp,
        spriteViewIllustBody;

    bool isViewBody;

    /// <summary>Shows the file, and ends when it is closed.</summary>
    public IEnumerator Set(MasterCharacter.List charaParams)
    {
        SetText(charaNameText, charaParams.title);
        SetText(studentNumberText, charaParams.student_no.ToString());
        SetText(cvText, charaParams.cv);
        SetText(catchPhraseText, charaParams.catch_phrase);
        SetText(raceText, charaParams.race);
        SetText(birthDayText, LocalizeManager.Format($"BIRTHDAY_{charaParams.birth_month}", charaParams.birth_day));
        SetText(lakeText, charaParams.lake);
        SetText(hateText, charaParams.hate);
        SetText(introductionText, charaParams.introduction);
        SetSprite(emblem, Tempers.Emblem(charaParams.character_id));
        SetButtonListener(illustViewButton, OnPressChangeIllustButton);
        SetButtonListener(charaIllust, OnPressIllust);
        LoadCharaIllust(charaParams.character_id);
        isViewBody = false;
        UpdateViewCharaIllust(0);
        yield return Run();
        viewScaleUpIllust?.Texture = null;
        viewBodyIllust?.Texture = null;
    }

    void LoadCharaIllust(int chara_id)
    {
        PictureRequest.Load(string.Format(PathFormatProfileCharaIconScaleUp, chara_id), viewScaleUpIllust);
        PictureRequest.Load(string.Format(PathFormatProfileCharaIconBody, chara_id), viewBodyIllust);
    }

    void OnPressChangeIllustButton()
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        isViewBody = !isViewBody;
        UpdateViewCharaIllust(FadeSeconds);
    }

    void OnPressIllust()
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        ZevevidaModalManager.Instance?.OpenBigScaleIllustration((isViewBody ? viewBodyIllust : viewScaleUpIllust)?.Texture);
    }

    void UpdateViewCharaIllust(float seconds)
    {
        Tween.Fade(viewScaleUpIllust!.Node, isViewBody ? 0 : 1, seconds);
        Tween.Fade(viewBodyIllust!.Node, isViewBody ? 1 : 0, seconds);
        SetSprite(iconViewIllust, isViewBody ? spriteViewIllustBody : spriteViewIllustScaleUp);
    }
}
