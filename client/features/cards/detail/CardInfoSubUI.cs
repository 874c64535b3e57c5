namespace KITRA.SceneContacts;

using KITRA.Common;
using SceneZevevida = KITRA.SceneZevevida.SceneZevevida;

/// <summary>One page of the app's details: it adds level-up, the tree and dress-up.</summary>
public sealed class CardInfoSubUI : CardInfoUIBase
{
    public required Button EnhanceTreeButton,
        dressUpButton;
    public required LevelButtons levelButtons;
    ContactsUI contactsUI = null!;

    public void Init(AnyCard card, ContactsUI contacts, ContactsModalUI modal, UIEventTrigger? eventTrigger)
    {
        contactsUI = contacts;
        levelButtons.Init(modal, Reload);
        SetBigImageAction(modal.BigImage);
        view.limitScrollRect.SetEventTrigger(eventTrigger);
        EnhanceTreeButton.OnTap(SeId.DecideSmall, () => OpenTree(new(Card!.CardId)));
        dressUpButton.OnTap(SeId.ShowPopup, DressUp);
        Init(card.Data, useTeamDataSin: false);
    }

    protected override void ViewInfo(AnyCard card)
    {
        base.ViewInfo(card);
        SetButtonInteractable(view.imageChangeButton, true);
        levelButtons.Show(card);
    }

    protected override void OpenTree(TreeGoal goal) => contactsUI.EnhanceTreeView(goal);

    protected override void OnImageChangeButton()
    {
        if (Card!.MaxImageNo > 0)
        {
            ImageChange();
            return;
        }
        ToastCommonManager.SetToastCommon(LocalizeManager.Get("CONTACTS_IMAGE_CHANGE_LOCKED"));
        OpenTree(new(Card!.CardId, IsBloom: true));
    }

    void DressUp() => SceneZevevida.PlayScene(Card!.IsChara ? Card.Face.CharaId : 0);
}
