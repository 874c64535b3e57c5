namespace KITRA.SceneCardStory.Detail;

using System.Numerics;
using KITRA.Common;
using KITRA.SceneCardStory.Data;
using KITRA.SceneContacts;
using KITRA.Util.Share;
using KITRA.Util.Still;
using VemraUtil.Scene;

// The moving still over the picture, and sharing either.
public sealed partial class CardDetail
{
    const float StillFadeSeconds = .25f,
        GrowSeconds = .32f;

    public required StillObjS stillObj;
    public required Picture dark;
    public required Node pictureRoot;

    Routine? sharing;

    public float LocalCenterPosY => Node.AnchoredPosition.Y - Node.Height / 2;
    public bool IsStillActive => stillObj.Node.Active;

    /// <summary>The picture starts at the place and size of the tile that was tapped.</summary>
    public void GrowFrom(Top.CardView view)
    {
        // The tile's picture is there already, while the row's own would come a few frames late.
        if (view.imageCardStory.Texture is { } texture)
            PictureRequest.Begin(imageCardStory, defaultImage).Show(texture);
        var tile = view.Node;
        var centre = pictureRoot.ToWorld(pictureRoot.Rect.Centre);
        var shift = Node.ToLocal(tile.ToWorld(tile.Rect.Centre)) - Node.ToLocal(centre);
        var scale = tile.Rect.Width / pictureRoot.Rect.Width;
        void Pose(float share)
        {
            pictureRoot.Shift = shift * (1 - share);
            pictureRoot.Scale = new Vector2(float.Lerp(scale, 1, share));
        }
        Pose(0);
        Tween.Run(pictureRoot, Pose, GrowSeconds, Curve.Out);
    }

    public IEnumerator LoadStill()
    {
        var card = CardData!;
        stillObj.StillChara?.Load(null);
        yield return StillUtil.LoadSkeletonDataCharaAndBGS(card.CardCode, stillObj.StillChara, stillObj.StillBG, 0, "", false);
        if (!this.Exists() || !IsActive || CardData != card || stillObj.StillChara?.Data == null)
            yield break;
        stillObj.Node.Active = true;
        Reveal(0);
        Tween.Run(stillObj.Node, Reveal, 2 * StillFadeSeconds);
    }

    /// <summary>The picture sinks into the dark before the still comes out of it: their faces must not mix.</summary>
    void Reveal(float share)
    {
        dark.Alpha = Math.Min(1, 2 * share);
        stillObj.Node.Need<Group>().Alpha = Math.Max(0, 2 * share - 1);
    }

    public IEnumerator FadeOutStill()
    {
        if (stillObj.IsActive)
        {
            Tween.Run(stillObj.Node, share => Reveal(1 - share), 2 * StillFadeSeconds);
            yield return Wait.UnscaledSeconds(2 * StillFadeSeconds);
        }
        Reveal(0);
        stillObj.Node.Active = false;
    }

    void OnShare()
    {
        if (CardData != null && sharing is not { IsRunning: true })
            sharing = SceneManager.StartCoroutineByInstance(Share(CardData));
    }

    IEnumerator Share(CardData card)
    {
        var choice = ContactsShareModal.Choice.Picture;
        if (card.IsMovieStill)
        {
            var question = ContactsShareModal.Ask();
            yield return question;
            choice = question.Result<ContactsShareModal.Choice>();
        }
        if (choice == ContactsShareModal.Choice.Movie)
            yield return MovieShare.CardMovieShare(card.CardCode, 0, MovieShare.cardShareType.MovieStill, null);
        else if (choice == ContactsShareModal.Choice.Picture && imageCardStory.Texture != null)
            using (new Hold(Off.Taps))
                yield return VemraUtil.Share.Share.ShareTexture(
                    imageCardStory.Node,
                    CameraShare,
                    ServerSettingManager.GetTextValue(ServerSettingType.ShareMessage),
                    "cs.png",
                    0,
                    0,
                    0
                );
    }
}
