namespace KITRA.SceneTouch.UI;

using KITRA.Network.Response;
using KITRA.SceneTouch.Character;
using KITRA.SceneTouch.Item;
using KITRA.SceneTouch.UI.ItemMenu;

/// <summary>The widgets that the steps of a visit show and hide.</summary>
public enum TouchUINumber
{
    IGNORE_BUTTON,
    RETURN_PRESENT,
    ITEM_MENU,
    MESSAGE_BOX,
    RIMIT_COUNT,
}

/// <summary>The screen of a visit: everything that lies over the character.</summary>
public sealed class TouchUI : UIBase
{
    const int MessageLines = 2;
    const float RoomLightSeconds = .3f;
    static readonly Color dimmedRoom = new(.58f, .54f, .68f);

    public required TouchRimitCountUI rimitCountUI;
    public required TouchIgnoreButtonUI ignoreButtonUI;
    public required ReturnPresentItem returnPresentItem;
    public required TouchItemMenuUI itemMenuUI;
    public required TouchMessageBoxUI messageBoxUI;
    public required ReActionEffectManager reActionEffectManager;
    public required RawPicture textureCurtain;
    public required TouchHint hint,
        goOnHint;
    public required Node room;

    /// <summary>Moves room and character together.</summary>
    public required ClipPlayer stageAnimation;

    public static TouchUI? Instance { get; private set; }

    public bool HasMessage => messageBoxUI.DrawMessages.Length > 0;

    protected override void OnCreate() => Instance ??= this;

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
        base.OnDestroy();
    }

    public void Initialize(int actionRimitNum)
    {
        messageBoxUI.IsPlayMessageSound = false;
        messageBoxUI.MessageLineCount = MessageLines;
        messageBoxUI.Initialize();
        messageBoxUI.IsTouch = TouchSystem.IsNextAction;
        rimitCountUI.Initialize(actionRimitNum);
        itemMenuUI.Initialize();
        ignoreButtonUI.Initialize(TouchSystem.ExecuteIgnore);
        reActionEffectManager.Initialize();
    }

    public void SetActiveUI(TouchUINumber num, bool active) =>
        SetActive(
            num switch
            {
                TouchUINumber.IGNORE_BUTTON => ignoreButtonUI,
                TouchUINumber.RETURN_PRESENT => returnPresentItem,
                TouchUINumber.ITEM_MENU => itemMenuUI,
                TouchUINumber.MESSAGE_BOX => messageBoxUI,
                TouchUINumber.RIMIT_COUNT => rimitCountUI,
                _ => (Component?)null,
            },
            active
        );

    /// <summary>Without a texture there is no curtain.</summary>
    public void SetCurtain(Texture? texture)
    {
        textureCurtain.Texture = texture;
        textureCurtain.Node.Active = texture != null;
    }

    public IEnumerator RaiseCurtain()
    {
        yield return textureCurtain.Get<ClipPlayer>()?.Play("Raise");
        SetCurtain(null);
    }

    public void ShakeRoom() => stageAnimation.Play("Shake");

    public void ShowHint(string textKey) => hint.Show(textKey);

    public void HideHint() => hint.Node.Active = false;

    // ---- the message box

    public void SetMessageText(string[] msgs) => messageBoxUI.DrawMessages = msgs;

    public void SetNameText(string name)
    {
        messageBoxUI.DrawName = name;
        messageBoxUI.SetPlateOf(SceneTouch.CharaID);
    }

    public bool GetIsMessaging() => messageBoxUI is { IsMessaging: true };

    public IEnumerator? DrawMessageProc(List<Action?> msgBeginEvent) => messageBoxUI.DrawMessageProc(true, msgBeginEvent);

    public IEnumerator PlayFadeInMessageBox()
    {
        messageBoxUI.Node.Active = true;
        yield return messageBoxUI.FadeInMessageBox(1);
    }

    public IEnumerator PlayFadeOutMessageBox()
    {
        TouchSoundSystem.PlaySE(SeId.Tap);
        yield return messageBoxUI.FadeOutMessageBox(1);
        messageBoxUI.Node.Active = false;
    }

    // ---- menus and marks

    public void SetItemMenuInteractable(bool flg, bool set_filter) => itemMenuUI.SetInteractable(flg, set_filter);

    public void SetIgnoreButtonInteractable(bool flg, bool set_disable_image) =>
        ignoreButtonUI.SetInteractable(flg, set_disable_image);

    public void UpdateViews() => itemMenuUI.itemsView.UpdateViews();

    public static void SetPickup() => Instance?.itemMenuUI.SetPickup();

    public void SetRimitCountMarks() => rimitCountUI.SetRimitCountMarks();

    public void UpdateRimitCountMarks() => rimitCountUI.UpdateRimitCountMarks();

    public void SetActiveReActionEffect(ReactionResult reactionResult) => reActionEffectManager.SetActiveEffect(reactionResult);

    // ---- the present

    /// <summary>The action always runs, also if there is nothing to show.</summary>
    public void CreateReturnPresentItem(ItemDataManager.ItemData? itemData, int getCount, Action iconLoadedAction)
    {
        if (!returnPresentItem.SetItemObject(itemData, getCount, iconLoadedAction))
            iconLoadedAction();
    }

    public void CreateReturnPresentItem(CardResult cardResult) => returnPresentItem.SetCardObject(cardResult);

    public IEnumerator PlayAppearPresentAnimation()
    {
        returnPresentItem.Node.Active = true;
        LightRoom(dimmedRoom);
        yield return returnPresentItem.PlayAppearBoxAnimation();
    }

    /// <summary>The present then stays until the player taps.</summary>
    public IEnumerator PlayOpenPresentAnimation()
    {
        yield return returnPresentItem.PlayOpenPresentAnimation();
        goOnHint.Show("SKINSHIP_HINT_GO_ON");
    }

    public IEnumerator ReleaseReturnPresent()
    {
        goOnHint.Node.Active = false;
        LightRoom(Color.White);
        yield return returnPresentItem.PlayLeaveAnimation();
        returnPresentItem.ReleaseItemObject();
    }

    void LightRoom(Color color)
    {
        Tween.Tint(room, color, RoomLightSeconds);
    }
}
