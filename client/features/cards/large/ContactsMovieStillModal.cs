namespace KITRA.SceneContacts;

using global::UI;
using KITRA.Common.Card;
using KITRA.Util.Share;
using KITRA.Util.Still;
using Sharing = VemraUtil.Share.Share;

/// <summary>Plays a card's moving still over the whole screen, and steps through those the player has won. It destroys itself.</summary>
public sealed class ContactsMovieStillModal : ContactsDialog
{
    public const string Template = "Contacts/MovieStill";

    public required StillObjL moveStillObj;
    public required ImageStillObjL ImageStillObj;
    public required Button ShareBtn,
        ImageChangeBtn,
        stillButton;
    public required Node buttons,
        LogoImage;

    /// <summary>The prints whose stills this dialog counts as a user of.</summary>
    readonly HashSet<int> imageNos = [];
    MovieStillType[] stillType = [];
    AnyCard card = null!;
    Action? imageChangeAction;
    Routine? loop;
    int stillIndex;

    int ImageNo => StillLoops.ImageNo(stillType[stillIndex]);

    /// <summary>The action steps the card to its next print.</summary>
    public void Init(int cardId, Action? imageChange)
    {
        stillType =
        [
            .. MovieStills.Of(cardId).Where(still => MovieStills.IsWon(still.CollectionId)).Select(still => still.Type).Order(),
        ];
        if (stillType.Length == 0 || (AnyCard.Owned(cardId) ?? AnyCard.Catalogue(cardId)) is not { } shown)
        {
            Node.Destroy();
            return;
        }
        card = shown;
        imageChangeAction = imageChange;
        closeAction = Node.Destroy;
        stillIndex = card.ImageNo < stillType.Length ? card.ImageNo : 0;
        ImageChangeBtn.Node.Active = stillType.Length > 1;
        ImageChangeBtn.OnTap(SeId.Select, () => Work(ImageChangeProc()));
        ShareBtn.OnTap(SeId.DecideSmall, () => Work(ShareProc()));
        stillButton.OnTap(SeId.Select, () => buttons.Active = !IsBusy && !buttons.Active);
        loop = StartRoutine(StillAnimSet());
    }

    protected override void OnDestroy()
    {
        foreach (var imageNo in imageNos)
        {
            card.Data.UseMovieStill(imageNo, isEnd: true);
            if (card.Data.GetUseMovieStillNum(imageNo) == 0)
                StillUtil.UnloadStillData(card.Face.Code, imageNo);
        }
        Assets.ReleaseUnreferenced();
        base.OnDestroy();
    }

    IEnumerator StillAnimSet()
    {
        yield return StillUtil.LoadStillDataCharaAndBGL(
            card.Face.Code,
            moveStillObj,
            ImageStillObj,
            ImageNo,
            "",
            true,
            true,
            false
        );
        if (imageNos.Add(ImageNo))
            card.Data.UseMovieStill(ImageNo, isEnd: false);
        if (moveStillObj.IsActive)
            yield return StillUtil.SetLoopAnimation(moveStillObj.StillChara, StillLoops.Of(stillType[stillIndex]));
    }

    IEnumerator ImageChangeProc()
    {
        stillIndex = (stillIndex + 1) % stillType.Length;
        if (card.MaxImageNo >= stillIndex)
            imageChangeAction?.Invoke();
        loop?.Stop();
        loop = StartRoutine(StillAnimSet());
        yield break;
    }

    IEnumerator ShareProc()
    {
        buttons.Active = false;
        var question = ContactsShareModal.Ask();
        yield return question;
        var choice = question.Result<ContactsShareModal.Choice>();
        if (choice == ContactsShareModal.Choice.Picture)
            yield return ShareScreen();
        else if (choice == ContactsShareModal.Choice.Movie)
            yield return MovieShare.CardMovieShare(card.Face.Code, ImageNo, MovieShare.cardShareType.MovieStill, null);
        buttons.Active = true;
    }

    /// <summary>Shares the still in its resting pose, with the game's logo.</summary>
    IEnumerator ShareScreen()
    {
        var isMoving = !ImageStillObj.IsActive;
        if (isMoving)
            yield return StillUtil.LoadImageDataCharaAndBGL(
                card.Face.Code,
                ImageStillObj.StillChara,
                ImageStillObj.StillBG,
                ImageNo,
                "",
                null
            );
        void SetLogo(bool isShown)
        {
            ImageStillObj.Node.Active = isShown || !isMoving;
            LogoImage.Active = isShown;
            TapEffectManager.Enable = !isShown;
        }
        yield return Sharing.ShareWithLogo(ServerSettingManager.GetTextValue(ServerSettingType.ShareMessage), SetLogo);
    }
}
