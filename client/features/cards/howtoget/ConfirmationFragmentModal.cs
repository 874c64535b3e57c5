namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using KITRA.Network.Response;
using static KITRA.Data.CardDataManager;
using Access = KITRA.Network.Response.TargetAccess.Target.Access;

/// <summary>Lists where the scraps of a card can be found.</summary>
public sealed class ConfirmationFragmentModal : ContactsDialog
{
    public required CardPartsLUI cardPartsL;
    public required Text purposeText,
        cardNameText,
        haveNumText;
    public required RouteList routes;
    CardFragmentData? card;

    /// <summary>A route has led to another app.</summary>
    public Action? OnMoveScene { get; set; }

    public void Init(Action? endAction, int canvasOrder, bool isAutoDelete)
    {
        closeAction = isAutoDelete ? endAction + Node.Destroy : endAction;
        if (canvasOrder > 0)
            canvas.Order = canvasOrder;
    }

    public void Set(CardFragmentData cardData, Access[]? accesses)
    {
        card = cardData;
        cardPartsL.Init(cardData);
        cardNameText.Value = cardData.fragment_name;
        haveNumText.Value = LocalizeManager.Format(
            "CONTACTS_FRAGMENT_HAVE",
            cardData.fragment.have_num,
            cardData.master_fragment?.need_num
        );
        routes.Clear();
        foreach (var access in Routes.OpenFirst(Routes.Listed(accesses)))
            routes.Add().Init(access, () => OnMoveScene?.Invoke(), isCardFragment: true);
        var purpose = cardData.SkillLevel > 0 ? "HOWTOGET_CARDPARTS_SKILL" : "HOWTOGET_CARDPARTS_TEXT";
        purposeText.Value = cardData.IsSpare
            ? LocalizeManager.Get("HOWTOGET_CARDPARTS_SPARE")
            : $"{LocalizeManager.Get(purpose)}\n{routes.Hint}".TrimEnd();
    }

    /// <summary>Takes newer routes, as when the player comes back from one of them.</summary>
    public void UpdateView(TargetAccess? targetAccess)
    {
        if (card?.fragment.item_id is { } itemId && targetAccess != null)
            Set(GetCardFragmentByItemId(itemId), targetAccess.GetTypeAndId(TaTargetType.Item, itemId)?.access);
    }
}
