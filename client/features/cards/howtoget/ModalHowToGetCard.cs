namespace KITRA.Modal;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Network.Response;
using KITRA.SceneContacts;

/// <summary>Tells where a card comes from; its controller fills it.</summary>
public sealed class ModalHowToGetCard : ClosableModal
{
    public required CardLUI card;
    public required Text textCardName,
        textMessage;
    public required RouteList routes;

    public HowToGetCardController? Controller { get; set; }
    public int SortingOrder
    {
        get => canvas!.Order;
        set => canvas!.Order = value;
    }
}

/// <summary>Lists a card's open routes, then the way to its scraps, then its closed routes.</summary>
public class HowToGetCardController(ModalHowToGetCard view, TargetAccess? targetAccess, bool bDestroyBySelect)
{
    public Action? OnMoveScene { get; set; }
    public int CardId { get; private set; }

    /// <summary>Ends when the dialog has gone.</summary>
    public virtual IEnumerator Open(int cardId)
    {
        CardId = cardId;
        view.Controller = this;
        var card = AnyCard.Catalogue(cardId);
        card?.ShowIn(view.card, isCatalogue: true);
        view.textCardName.SetShortened(card?.Face.Name ?? "");
        UpdateView(targetAccess);
        yield return Wait.While(() => view.Exists());
    }

    public void UpdateView(TargetAccess? newer)
    {
        targetAccess = newer;
        view.routes.Clear();
        SetAccess(able: true);
        SetRoute();
        SetAccess(able: false);
        view.textMessage.Value = view.routes.Hint;
    }

    void SetAccess(bool able)
    {
        var accesses = Routes.Listed(targetAccess?.GetTypeAndId(TaTargetType.Card, CardId)?.access);
        foreach (var access in accesses.Where(access => access.is_able != 0 == able))
            view.routes.Add().Init(access, Leave);
    }

    void SetRoute()
    {
        if (CardDataManager.GetCardFragmentByCardIdIncludeNoHave(CardId) is not { } scraps)
            return;
        if (targetAccess?.GetTypeAndId(TaTargetType.Item, scraps.fragment.item_id) is { } target)
            view.routes.Add()
                .InitForHowToGetRute(ConfirmationAccessUI.HowToGetRouteType.Fragment, () =>
                    ModalManager.OpenHowToGetCardFragment(
                        CardId,
                        target.access,
                        view.Node.Parent,
                        view.SortingOrder + 1,
                        bDestroyBySelect,
                        Leave
                    )
                );
    }

    void Leave() => OnMoveScene?.Invoke();
}
