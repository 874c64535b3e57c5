namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using static KITRA.Data.CardDataManager;

/// <summary>The details of one card, with its large view, its prints and its moving still.</summary>
public abstract class CardInfoUIBase : UIBase
{
    public required CardDetailView view;

    /// <summary>The card is shown as a prize, from which no way leads to its tree.</summary>
    protected bool isRewardInfo;
    protected int layerSortNo;
    Action<ContactsBigScaleCardModal.BigScaleData>? bigImage;
    bool useTeamDataSin;

    protected AnyCard? Card { get; private set; }

    /// <summary>The card is the catalogue's, not the player's.</summary>
    protected bool IsCatalogue => isRewardInfo && Card is not { IsOwned: true };

    /// <summary>The card as the store has it now.</summary>
    AnyCard? Latest => IsCatalogue || Card == null ? Card : AnyCard.Owned(Card.CardId) ?? Card;

    public void Init(CardData data, bool useTeamDataSin)
    {
        Card = AnyCard.Of(data);
        this.useTeamDataSin = useTeamDataSin;
        view.bigButton.OnTap(SeId.ShowPopup, Big);
        view.cardBtn.OnTap(SeId.ShowPopup, Big);
        view.fullScreenButton.OnTap(SeId.Select, MovieStill);
        view.imageChangeButton.OnTap(SeId.Select, OnImageChangeButton);
        Reload();
    }

    public void SetBigImageAction(Action<ContactsBigScaleCardModal.BigScaleData> action) => bigImage = action;

    public void Reload()
    {
        Card = Latest;
        if (Card != null)
            ViewInfo(Card);
    }

    /// <summary>The collection entry of the moving still that belongs to a print; 0 if there is none.</summary>
    public static int GetMovieStillCollectionId(int cardId, int imageId) =>
        MovieStills.Of(cardId).LastOrDefault(still => StillLoops.ImageNo(still.Type) == imageId).CollectionId;

    protected virtual void ViewInfo(AnyCard card)
    {
        view.Show(card, IsCatalogue, useTeamDataSin);
        view.imageChangeButton.Node.Active = card.IsChara;
        SetButtonInteractable(view.imageChangeButton, card.MaxImageNo > 0);
        MovieStillBtnChange(card);
    }

    protected virtual void MovieStillBtnChange(AnyCard card)
    {
        var isWon = MovieStills.IsWon(GetMovieStillCollectionId(card.CardId, card.ImageNo));
        view.fullScreenButton.Node.Active = card.Face.IsMovieStill;
        view.fullScreenDisable.Active = !isWon;
        // A still that is not won yet leads to the tree, which only an owned card has.
        SetButtonInteractable(view.fullScreenButton, isWon || !isRewardInfo);
    }

    protected virtual void OpenTree(TreeGoal goal) => SceneContacts.OpenOnTree(goal);

    protected virtual void OnImageChangeButton() => ImageChange();

    protected void ImageChange()
    {
        if (Latest is { MaxImageNo: > 0 } card)
            card.NextImage();
        Reload();
    }

    void Big() => bigImage?.Invoke(new(Card!.CardId, Card.IsChara, Card.Rank, Card.ImageNo, layerSortNo, Reload));

    void MovieStill()
    {
        var card = Card!;
        var collectionId = GetMovieStillCollectionId(card.CardId, card.ImageNo);
        if (MovieStills.IsWon(collectionId))
            Templates.Load<ContactsMovieStillModal>(ContactsMovieStillModal.Template)?.Init(card.CardId, ImageChange);
        else if (collectionId != 0)
            OpenTree(new(card.CardId, collectionId));
    }
}
