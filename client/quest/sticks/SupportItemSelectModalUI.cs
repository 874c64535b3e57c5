/*
 * Lists the sticks that suit the dancer in one team slot and writes the tapped one into the team.
 * A tap takes the stick back, opens the purchase dialog or sets the stick; a change recalculates
 * the team and closes the dialog, after which setItemEvent runs. SupportItemInfo supplies the
 * character and the sticks now in the slots, so it has to be current before Initialize. Leaving by
 * the back key or the veil changes nothing.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Network.Response;
using KITRA.SceneQuest.SupportItemInfo;
using Sounds = global::Sound.Manager;

/// <summary>Lets the player give one dancer a glow stick, or take it back.</summary>
public sealed class SupportItemSelectModalUI : QuestDialog
{
    public required Button black_BaseButton,
        closeButton,
        shopButton;
    public required Text effectText;
    public required CyalumeUI cyalumeOrigin;
    readonly List<CyalumeUI> cyalumeUIs = [];
    Action? setItemEvent;
    int slot;

    /// <summary>
    /// In the tutorial this holds back the key, the veil and the close button, so that the player
    /// has to choose a stick.
    /// </summary>
    protected override bool CanGoBack => base.CanGoBack && BattlePrepareModalSetting.Dialog is not { IsInTutorial: true };

    /// <summary>Opens for the dancer in a slot, counted from 1; setItemEvent runs once a choice has closed the dialog.</summary>
    public void Initialize(int setToCharaNum, Action setItemEvent)
    {
        this.setItemEvent = setItemEvent;
        // Set before the list is built, because CreateCyalume uses it as an index; slot 1 becomes
        // 0.
        slot = setToCharaNum - 1;
        var dancer = CharacterManager.GetById(SupportItemInfo.SelectCharaID)?.MasterCharacter?.title;
        effectText.Value = LocalizeManager.Format("QUEST_SUPPORTITEM_SELECT_TEXT", dancer);
        CreateAllSupportItem();
        CloseBy(black_BaseButton, closeButton);
        SetButtonListener(shopButton, OnShopButton);
        StartRoutine(Open());
    }

    protected override void OnBack() => CloseSupportItemSelectModal();

    protected override void OnUncovered() => SetAllSupportItemHaveNumAndSetActiveIcon();

    protected override void OnDestroy()
    {
        // The flag is lowered here and not in Close, so that it falls however the dialog is
        // destroyed.
        BattlePrepareModalSetting.SetIsOpenCyalumeSelectModal(false);
        base.OnDestroy();
    }

    IEnumerator Open()
    {
        yield return In();
        // The tutorial asks for the stick that suits everybody; without one, any way out of the dialog will do.
        var owned = cyalumeUIs.Skip(1).Concat(cyalumeUIs).FirstOrDefault(stick => stick.GetNowHaveNum() > 0);
        // The search skips the first entry and returns to it only if no later one is free: free
        // counts of 3, 0, 2 give the third entry, and 3, 0, 0 the first.
        SupportItemInfo.SupportItemRect = owned?.Node ?? closeButton.Node;
        // GoBack would refuse in the tutorial, so the button gets a listener that closes without
        // asking CanGoBack.
        if (owned == null)
            SetButtonListener(closeButton, CloseSupportItemSelectModal);
    }

    /// <summary>The dancer's own sticks come first, then those for everybody.</summary>
    void CreateAllSupportItem()
    {
        // A character_id below 1 means everybody. That makes the sort key true, and false sorts
        // first, so the dancer's own rows lead.
        var sticks = (ResponseCache.MetaGetData?.master_support_item.list ?? [])
            .Where(row => row.character_id < 1 || row.character_id == SupportItemInfo.SelectCharaID)
            .Where(row => ItemDataManager.Get(row.item_id) != null)
            .OrderBy(row => row.character_id < 1);
        foreach (var row in sticks)
            CreateCyalume(row);
    }

    void CreateCyalume(MasterSupportItem.List row)
    {
        var stick = Instantiate(cyalumeOrigin, cyalumeOrigin.Node.Parent)!;
        SetActive(stick, true);
        stick.Initialize(row.item_id, row.character_id < 1, row.item_id == SupportItemInfo.SupportItemIDList[slot], OnIconButton);
        cyalumeUIs.Add(stick);
    }

    void SetAllSupportItemHaveNumAndSetActiveIcon() => cyalumeUIs.ForEach(stick => stick.UpdateHaveNumUI());

    void OnIconButton(CyalumeUI stick)
    {
        QuestSoundSystem.PlaySE(SeId.DecideSmall);
        // The stick already in the slot is tested first: its free count may be 0, and a tap must
        // still take it back instead of opening the purchase dialog.
        if (stick.SupportItemID == SupportItemInfo.SupportItemIDList[slot])
            SetSelectItem(0);
        else if (stick.GetNowHaveNum() < 1)
            CreateSupportItemPurchaseModal();
        else
            SetSelectItem(stick.SupportItemID);
    }

    void SetSelectItem(int itemID)
    {
        // Without a team nothing is set and the dialog stays open.
        if (BattlePrepareModalSetting.GetNowTeamData() is not { } team)
            return;
        team.setCyalumes[slot] = itemID;
        team.ParamCalculation();
        if (itemID != 0)
            QuestSoundSystem.PlaySE(SeId.StickLit);
        if (itemID != 0 && CharacterManager.GetById(SupportItemInfo.SelectCharaID) is { } dancer)
        {
            Sounds.StopVoice();
            Sounds.PlayVoice($"VO{dancer.CharaNo:000}_menu001", false);
        }
        CloseSupportItemSelectModalAndSetItem();
    }

    void CloseSupportItemSelectModal() => Close();

    void CloseSupportItemSelectModalAndSetItem() => Close(setItemEvent);

    void OnShopButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        CreateSupportItemPurchaseModal();
    }

    void CreateSupportItemPurchaseModal() =>
        SupportItemPurchaseModalSetting.CreateSupportItemPurchaseModal(SetAllSupportItemHaveNumAndSetActiveIcon);
}
