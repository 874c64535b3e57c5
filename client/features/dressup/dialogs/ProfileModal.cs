/*
 * Fills the notebook from one character's row, runs the dialog until it is closed, then lets go of
 * both photos. The close-up and the whole figure lie in two pictures, and isViewBody decides which
 * is opaque. Set starts with the close-up; illustViewButton flips the flag, and
 * UpdateViewCharaIllust fades one out as the other fades in. A press on the photo opens the one in
 * view at large size.
 */
namespace KITRA.SceneZevevida.Modal;

using KITRA.Common;
using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.SceneQuest.UI;

/// <summary>The student file: a notebook with a character's data and a photo, close up or whole.</summary>
public sealed class ProfileModal : ReusableModal
{
    /// <summary>
    /// The id is padded to three digits: 7 gives profile_ch007_1 for the close-up and
    /// profile_ch007_2 for the whole figure.
    /// </summary>
    const string PathFormatProfileCharaIconScaleUp = "Zevevida/Profile/profile_ch{0:000}_1",
        PathFormatProfileCharaIconBody = "Zevevida/Profile/profile_ch{0:000}_2";
    const float FadeSeconds = .24f;

    public required Text studentNumberText,
        cvText,
        charaNameText,
        catchPhraseText,
        introductionText,
        birthDayText,
        raceText,
        lakeText,
        hateText;
    public required RawPicture viewScaleUpIllust,
        viewBodyIllust;
    public required Engine.Button illustViewButton,
        charaIllust;
    public required Picture iconViewIllust,
        emblem;
    public required Sprite spriteViewIllustScaleUp,
        spriteViewIllustBody;

    bool isViewBody;

    /// <summary>Shows the file, and ends when it is closed.</summary>
    public IEnumerator Set(MasterCharacter.List charaParams)
    {
        charaNameText.Value = charaParams.title;
        studentNumberText.Value = charaParams.student_no.ToString();
        cvText.Value = charaParams.cv;
        catchPhraseText.Value = charaParams.catch_phrase;
        raceText.Value = charaParams.race;
        // The month picks the text, such as BIRTHDAY_4, and the day is put into it.
        birthDayText.Value = LocalizeManager.Format($"BIRTHDAY_{charaParams.birth_month}", charaParams.birth_day);
        lakeText.Value = charaParams.lake;
        hateText.Value = charaParams.hate;
        introductionText.Value = charaParams.introduction;
        emblem.Sprite = Tempers.Emblem(charaParams.character_id);
        SetButtonListener(illustViewButton, OnPressChangeIllustButton);
        SetButtonListener(charaIllust, OnPressIllust);
        // Not waited for: the dialog can open while the photos are still loading.
        LoadCharaIllust(charaParams.character_id);
        // The last showing may have ended on the whole figure, so the view is set back, without a
        // fade.
        isViewBody = false;
        UpdateViewCharaIllust(0);
        yield return Run();
        // Otherwise the next character would open with these photos until its own had loaded.
        viewScaleUpIllust.Texture = null;
        viewBodyIllust.Texture = null;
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

    /// <summary>
    /// Reads isViewBody, so the flag must be set before the call.
    /// </summary>
    void UpdateViewCharaIllust(float seconds)
    {
        Tween.Fade(viewScaleUpIllust.Node, isViewBody ? 0 : 1, seconds);
        Tween.Fade(viewBodyIllust.Node, isViewBody ? 1 : 0, seconds);
        iconViewIllust.Sprite = isViewBody ? spriteViewIllustBody : spriteViewIllustScaleUp;
    }
}
