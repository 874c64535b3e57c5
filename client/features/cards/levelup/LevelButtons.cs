namespace KITRA.SceneContacts;

using KITRA.Network.Api;

/// <summary>The level-up button, or in its place the one that raises the cap; template "Contacts/LevelButtons".</summary>
public sealed class LevelButtons : UIBase
{
    public required Button levelUpButton,
        buttonLvLimitExceeded;
    public required Text levelUpText;
    ContactsModalUI modalUI = null!;
    Action reload = null!;
    int cardId;

    public void Init(ContactsModalUI modal, Action onGrown)
    {
        modalUI = modal;
        reload = onGrown;
        levelUpButton.OnTap(SeId.ShowPopup, () => StartRoutine(LevelUp()));
        buttonLvLimitExceeded.OnTap(SeId.ShowPopup, () => StartRoutine(LevelLimitExceeded()));
    }

    public void Show(AnyCard card)
    {
        cardId = card.CardId;
        buttonLvLimitExceeded.Node.Active = card.CanRaiseCap;
        levelUpButton.Node.Active = !card.CanRaiseCap;
        SetButtonInteractable(levelUpButton, !card.IsAtCap);
        var key =
            !card.IsAtCap ? "CONTACTS_LEVELUP_BTN"
            : card.Rank < card.Face.Rarity ? "CONTACTS_LEVELUP_BTN_NEEDS_STAR"
            : "CONTACTS_LEVELUP_BTN_HIGHEST";
        levelUpText.Value = LocalizeManager.Get(key);
    }

    /// <summary>Opens the cap's dialog again from the last answer, if that was about this card.</summary>
    public void ReopenLevelLimitExceed()
    {
        if (ResponseCache.CardGetExceed is { } answer && answer.card_exceed.card_id == cardId)
            modalUI.OpenLevelLimitExceedModal(answer.card_exceed, answer.target_access, reload);
    }

    IEnumerator LevelUp()
    {
        var api = new CardGetLvInfo { post_data = { card_id = cardId } };
        yield return ContactsApiManager.Send(api);
        if (api.Status == Status.Success && AnyCard.Owned(api.post_data.card_id) is { IsAtCap: false } card)
            modalUI.LevelUpModal(card.Id, card.IsChara, reload, api.response_data.card_lv);
    }

    IEnumerator LevelLimitExceeded()
    {
        var api = new CardGetExceed { post_data = { card_id = cardId } };
        yield return ContactsApiManager.Send(api, queue: QueueType.Less);
        if (api.Status == Status.Success)
            modalUI.OpenLevelLimitExceedModal(api.response_data.card_exceed, api.response_data.target_access, reload);
    }
}
