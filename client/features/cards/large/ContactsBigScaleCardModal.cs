namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using KITRA.Util.Share;
using Sharing = VemraUtil.Share.Share;

/// <summary>A card as large as the screen allows; a tap anywhere but on its buttons closes it.</summary>
public sealed class ContactsBigScaleCardModal : ContactsDialog
{
    /// <summary>Which card to show; <paramref name="imageChange"/> runs after its print was changed here.</summary>
    public sealed record BigScaleData(int cardId, bool IsChara, int rank, int imageId, int sortingOrder, Action? imageChange);

    public const string Template = "Contacts/BigCard";

    public required CardLUI cardL;
    public required Button ShareBtn,
        ImageChangeBtn;

    /// <summary>The card at the size of the shared picture.</summary>
    public required Node picture;
    public required Node buttons;
    BigScaleData data = null!;
    bool isCatalogue;

    AnyCard? Card => isCatalogue ? AnyCard.Catalogue(data.cardId) : AnyCard.Owned(data.cardId);

    public void Init(Action? endAction, bool isCatalogue)
    {
        closeAction = endAction;
        this.isCatalogue = isCatalogue;
    }

    public void Set(BigScaleData data)
    {
        this.data = data;
        if (data.sortingOrder > 0)
            canvas.Order = data.sortingOrder + 1;
        Card?.ShowIn(cardL, data.imageId, isMoving: true, isCatalogue);
        cardL.RankChange(data.rank);
        ImageChangeBtn.Node.Active = Card is { MaxImageNo: > 0 };
        ImageChangeBtn.OnTap(SeId.Select, ImageChange);
        ShareBtn.OnTap(SeId.DecideSmall, () => Work(ShareProc()));
    }

    public IEnumerator ShowWhenLoaded()
    {
        using (new Hold(Off.Taps))
            yield return ContactsUI.LoadWait();
        SePlayer.PlaySE(SeId.CardLarge, false);
        SetActive(this, true);
    }

    void ImageChange()
    {
        Card?.NextImage();
        Card?.ShowIn(cardL, isMoving: true);
        data.imageChange?.Invoke();
    }

    IEnumerator ShareProc()
    {
        if (Card is not { } card)
            yield break;
        buttons.Active = false;
        var choice = ContactsShareModal.Choice.Picture;
        if (card.Face.IsMovieStill)
        {
            var question = ContactsShareModal.Ask();
            yield return question;
            choice = question.Result<ContactsShareModal.Choice>();
        }
        if (choice == ContactsShareModal.Choice.Picture)
            yield return SharePicture();
        else if (choice == ContactsShareModal.Choice.Movie)
            yield return MovieShare.CardMovieShare(
                card.Face.Code,
                card.ImageNo,
                MovieShare.cardShareType.MovieStillCardLSize,
                null
            );
        buttons.Active = true;
    }

    IEnumerator SharePicture()
    {
        var camera = Templates.Load<Camera>("Contacts/ShareCamera");
        var message = ServerSettingManager.GetTextValue(ServerSettingType.ShareMessage);
        yield return Sharing.ShareTexture(picture, camera, message, "cs.png", 0, 0, (int)picture.Height, copy =>
            copy.GetBelow<CardLUI>()!.ShowStillOf(cardL)
        );
        camera?.Node.Destroy();
    }
}
