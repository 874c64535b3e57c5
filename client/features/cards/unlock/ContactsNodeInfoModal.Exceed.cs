namespace KITRA.SceneContacts;

using KITRA.Network.Api;
using KITRA.Network.Response;

// The dialog's second use: raising the level cap of a card at its top rank.
public sealed partial class ContactsNodeInfoModal
{
    CardExceed.Exceed currentExceed = null!;

    /// <summary>The answer must have a current step.</summary>
    public void Set(CardExceed cardExceed, TargetAccess? targetAccess, Action onExceeded)
    {
        cardId = cardExceed.card_id;
        currentExceed = cardExceed.GetCurrentExceed()!;
        Begin(isNode: false, NodeLook.LevelCapIcon, currentExceed.money, onExceeded);
        titleLText.Value = LocalizeManager.Get("CONTACTS_LVLIMITEXCEED_TITLE");
        rewardInfoText.Value = LocalizeManager.Format(
            "CONTACTS_LVLIMITEXCEEDED_MAX_LEVEL",
            currentExceed.max_level - currentExceed.need_level
        );
        Watch(() => SetUI(cardExceed.is_open != 0, targetAccess), currentExceed.cost.Select(cost => cost.item_id));
    }

    void SetUI(bool isOpen, TargetAccess? targetAccess)
    {
        var hasItems = SetItems([.. currentExceed.cost.Select(cost => (cost.item_id, cost.need_count))], (id, count) =>
            modalUI.ItemInfo(id, count, targetAccess?.GetTypeAndId(TaTargetType.Item, id))
        );
        var hasMoney = currentExceed.IsEnoughMoney();
        var key =
            !hasItems ? "CONTACTS_LVLIMITEXCEED_CAUTION1"
            : !hasMoney ? "CONTACTS_LVLIMITEXCEED_CAUTION2"
            : "CONTACTS_RELEASE_COST_INFO";
        SetCaution(LocalizeManager.Get(key), !hasItems || !hasMoney);
        SetButtonInteractable(buttonLvLimitExceed, isOpen && hasItems && currentExceed.UnlockStatusIs(UnlockStatus.releaseable));
    }

    void OnExceed() => Pay(_Exceed());

    IEnumerator _Exceed()
    {
        price.IsPaid = true;
        var api = new CardUnlockExceed { post_data = { exceed_id = currentExceed.exceed_id } };
        yield return ContactsApiManager.Send(api);
        price.IsPaid = api.Status == Status.Success;
        if (!price.IsPaid || !this.Exists())
            yield break;
        reloadAction();
        Words.Toast("CONTACTS_LVLIMITEXCEEDED_TOAST");
        yield return CloseProc();
    }
}
