namespace KITRA.SceneQuest.UI;

using KITRA.Common.Item;
using UnlockItem = KITRA.Network.Response.MasterQuest.List.Chapter.Mode.Part.UnlockItem;

/// <summary>Asks whether to pay what a locked lantern costs, and shows how much of it the player has.</summary>
public sealed class PartUnlockModalUI : QuestNoticeModal
{
    public required ItemSUI unlockItemIcon;

    /// <summary>Says why the lantern cannot be unlocked.</summary>
    public required Node DisableBace;

    public void Initialize(UnlockItem[] unlockItem, Action close, Action unlock)
    {
        var isAnswered = false;
        Init2Button(
            LocalizeManager.Get("QUEST_PART_UNLOCK_MODAL_TITLE"),
            LocalizeManager.Get("QUEST_PART_UNLOCK_MODAL_TEXT"),
            LocalizeManager.Get("QUEST_PART_UNLOCK_MODAL_CANCEL"),
            Once(close),
            LocalizeManager.Get("QUEST_PART_UNLOCK_MODAL_CONF_BUTTON"),
            Once(unlock)
        );
        SetBgButtonListener(Once(close));
        var canPay = true;
        foreach (var cost in unlockItem)
            canPay &= ShowCost(cost);
        buttonPositive.ButtonInteractable = canPay;
        DisableBace.Active = !canPay;

        Action Once(Action action) =>
            () =>
            {
                if (isAnswered)
                    return;
                isAnswered = true;
                action();
            };
    }

    /// <summary>False when the player has too little of it.</summary>
    bool ShowCost(UnlockItem cost)
    {
        if (ResponseCache.GetMasterItem(cost.item_id) is not { } item)
            return true;
        var owned = Math.Max(0, ItemDataManager.HeldCount(cost.item_id));
        if (Instantiate(unlockItemIcon, unlockItemIcon.Node.Parent) is { } icon)
        {
            SetActive(icon, true);
            icon.Init(cost.item_id, 0, owned, cost.count, true);
        }
        return owned >= cost.count;
    }
}
