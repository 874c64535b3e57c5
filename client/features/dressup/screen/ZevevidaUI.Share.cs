namespace KITRA.SceneZevevida.UI;

using System.Collections;
using global::UI;
using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.SceneContacts;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Util.Share;
using VemraUtil.Share;
using CharacterView = KITRA.SceneZevevida.Character.Character;
using Choice = KITRA.SceneContacts.ContactsShareModal.Choice;

public sealed partial class ZevevidaUI
{
    public Button? buttonShare,
        buttonShareRotation;

    /// <summary>Shown only in the shared picture.</summary>
    public Node? rectLogo,
        rectLogoVertical;

    IEnumerator SharaScreenProc(screenMode from)
    {
        var allowedToasts = NoticeWidManager.EnableNoticeToast;
        NoticeWidManager.SetEnableNoticeToastImmediate(false, false);
        CharacterView.GetMovieStillData(out var cardCode, out var imageNo, out var isMovieStill);
        var choice = Choice.Picture;
        if (isMovieStill && cardCode != null)
        {
            // The question takes taps, and so does the message about a film that did not download.
            BlockInput(false);
            var question = ContactsShareModal.Ask();
            yield return question;
            choice = question.Result<Choice>();
            BackButtonManager.BackStop = true;
            if (choice == Choice.Movie)
                yield return MovieShare.CardMovieShare(cardCode, imageNo, MovieShare.cardShareType.MovieStill, null);
        }
        if (choice == Choice.Picture)
        {
            BlockInput(true);
            yield return CharacterView.MovieStillChangeImage(true);
            yield return ShareScreenshot(from == screenMode.VerticalScreen ? rectLogoVertical : rectLogo);
            yield return CharacterView.MovieStillChangeImage(false);
        }
        NoticeWidManager.SetEnableNoticeToastImmediate(allowedToasts, false);
    }

    IEnumerator ShareScreenshot(Node? logo)
    {
        SetActive(logo, true);
        ShowControls(false);
        yield return Wait.Frames(2);
        yield return Share.ShareScreenShot(ServerSettingManager.GetTextValue(ServerSettingType.ShareMessage));
        SetActive(logo, false);
        yield return null;
        yield return Wait.Until(static () => Share.IsFinished);
        ShowControls(true);
    }

    void ShowControls(bool isShown)
    {
        TapEffectManager.Enable = isShown;
        SetActive(headerCommon, isShown);
        ShowModeButtons(isShown);
    }
}
