namespace KITRA.SceneContacts;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.SceneQuest.UI;
using static KITRA.Data.CardDataManager;

/// <summary>One cell of the collection: a face, its name and the tap.</summary>
public abstract class ListIcon : UIBase
{
    const int NameLines = 2;

    public required Text cardName;
    public required Button btn;
    int cardID;

    public int Index { get; set; }

    /// <summary>The cell has left the view: its picture is no longer wanted.</summary>
    public virtual void ResetData() => CardLoader.Cancel(cardID);

    /// <summary>Rises in as the given one in turn, or stands there at once.</summary>
    public void Appear(int? turn)
    {
        Tween.Of(Node, TweenKind.Call)?.Stop();
        Node.Need<Group>().Alpha = 1;
        Node.Shift = default;
        if (turn != null)
            ListEntrance.Show(Node, turn.Value);
    }

    protected void Show(CardFace face, Action clickAction)
    {
        cardID = face.CardId;
        cardName.Value = MessageUtility.GetEllipsis(face.Name, cardName, cardName.Node.Size, NameLines);
        btn.OnTap(SeId.Select, clickAction);
    }
}

/// <summary>An owned card in the collection.</summary>
public sealed class CardListCardIcon : ListIcon
{
    public required CardSUI card_s;

    public void Init(Action clickAction, CardData card)
    {
        card_s.Show(card);
        Show(card_s.Face, clickAction);
        Node.Name = $"Card{card_s.cardId}";
    }

    /// <summary>Shows the figure by which the list is sorted.</summary>
    public void ViewType(CardSortType sortId) =>
        card_s.ViewSetting(
            isLevel: sortId is not (CardSortType.get or CardSortType.param or CardSortType.unlockProgress),
            isGetTime: sortId == CardSortType.get,
            isParam: sortId == CardSortType.param,
            isTree: sortId == CardSortType.unlockProgress
        );

    public override void ResetData()
    {
        base.ResetData();
        card_s.ResetImage();
    }
}

/// <summary>The scraps of a card, and how many of them there are.</summary>
public sealed class FragmentIcon : ListIcon
{
    public required CardPartsSUI card;
    public required Text NumText;
    public required Slider slider;
    public required Node badge;

    public void Init(Action clickAction, CardFragmentData scraps)
    {
        var master = scraps.master_fragment!;
        card.Init(master.item_id);
        card.ButtonEnabled = false;
        Show(card.Face, clickAction);
        Node.Name = $"Scraps{master.card_id}";
        NumText.Value = $"{scraps.fragment.have_num}/{master.need_num}";
        slider.Max = master.need_num;
        slider.Value = scraps.fragment.have_num;
        badge.Active = scraps.IsGain;
    }

    public void ViewType(CardSortType sortId) =>
        card.ViewSetting(isParam: sortId == CardSortType.param, isGetTime: sortId == CardSortType.get);

    public override void ResetData()
    {
        base.ResetData();
        card.ResetImage();
    }
}
