/*
 * Shares the dressed-up character as a picture or, for a movie still, as a film if the player
 * chooses that. SharaScreenProc settles the choice and either ends after the film or goes on to
 * ShareScreenshot, which captures with a logo shown and the mode buttons hidden.
 */
namespace KITRA.SceneZevevida.UI;

using global::UI;
using KITRA.SceneContacts;
using KITRA.Util.Share;
using VemraUtil.Share;
using CharacterView = KITRA.SceneZevevida.Character.Character;
using Choice = KITRA.SceneContacts.ContactsShareModal.Choice;

public sealed partial class ZevevidaUI
{
    const float SecondsForBarsToGo = .2f;

    public required Button buttonShare,
        buttonShareRotation;

    /// <summary>Shown only in the shared picture.</summary>
    public required Node rectLogo,
        rectLogoVertical;

    /// <summary>
    /// The mode passed in picks only the logo and the frame: VerticalScreen takes rectLogoVertical
    /// and the scroll view's node, any other mode takes rectLogo and no frame.
    /// </summary>
    IEnumerator SharaScreenProc(screenMode from)
    {
        using var notices = new Hold(Off.Notices);
        CharacterView.GetMovieStillData(out var cardCode, out var imageNo, out var isMovieStill);
        // Picture is the preset, so without a movie still or a card code the question is skipped
        // and the screenshot follows.
        var choice = Choice.Picture;
        if (isMovieStill && cardCode != null)
        {
            var question = ContactsShareModal.Ask();
            yield return question;
            choice = question.Result<Choice>();
            // Not the taps: a film that does not download is told in a message.
            using (new Hold(Off.BackKey))
                if (choice == Choice.Movie)
                    yield return MovieShare.CardMovieShare(cardCode, imageNo, MovieShare.cardShareType.MovieStill, null);
        }
        if (choice != Choice.Picture)
            yield break;
        using (new Hold(Off.Input))
        {
            var isUpright = from == screenMode.VerticalScreen;
            yield return CharacterView.MovieStillChangeImage(true);
            yield return ShareScreenshot(isUpright ? rectLogoVertical : rectLogo, isUpright ? scrollView.Node : null);
            yield return CharacterView.MovieStillChangeImage(false);
        }
    }

    IEnumerator ShareScreenshot(Node logo, Node? frame)
    {
        // ShareWithLogo gets this as a callback; false undoes all three changes that true makes.
        void SetLogo(bool isShown)
        {
            logo.Active = isShown;
            TapEffectManager.Enable = !isShown;
            ShowModeButtons(!isShown);
        }
        yield return Wait.Seconds(SecondsForBarsToGo);
        yield return Share.ShareWithLogo(ServerSettingManager.GetTextValue(ServerSettingType.ShareMessage), SetLogo, frame);
        // Returning sooner would let SharaScreenProc swap the still back and release the input
        // hold while sharing is still under way.
        yield return Wait.Until(static () => Share.IsFinished);
    }
}
