namespace KITRA.SceneTouch.Item;

using System.Numerics;
using KITRA.Common.Item;
using KITRA.Network.Response;
using KITRA.SceneTouch.Character;
using KITRA.SceneTouch.UI;
using KITRA.SceneTouch.UI.ItemMenu;
using static WholeInput.MultiInputSystem;

/// <summary>An item in the menu. Holding it, or dragging it sideways, lifts a copy of it.</summary>
public sealed class TouchItem : UIBase
{
    public float longPressIntervalSeconds = .2f;

    /// <summary>A drag within so many degrees of the vertical scrolls the list.</summary>
    public float swipeAxisVertical = 45;

    public required ItemSUI itemS_UI;

    bool isUseItem;

    public MasterReactionItem.List ReactionItem { get; private set; } = null!;
    public ItemDataManager.ItemData ItemData { get; private set; } = null!;
    public Node IconRect => Node;

    /// <summary>One fewer than the player owns while a copy is in the air.</summary>
    public int HaveCount { get; private set; }

    /// <summary>Whether a drag must go sideways to lift the item.</summary>
    public bool IsEnableJudgeScroll { get; set; } = true;

    public Action<GrabItem>? OnCreateGrabItem { get; set; }
    public Action? OnReleaseGrabItem { get; set; }
    public Action? OnUseItem { get; set; }

    public bool EnableViewItemInfo
    {
        set => itemS_UI.IsEnableViewItemInfo = value;
    }

    public void Init(MasterReactionItem.List reactionItem, ItemDataManager.ItemData itemData)
    {
        ReactionItem = reactionItem;
        Node.Name = $"Item{reactionItem.item_id}";
        Show(itemS_UI, itemData);
        itemS_UI.ButtonLongPressTime = longPressIntervalSeconds;
        itemS_UI.ButtonPressInitAction = () => StartRoutine(CheckDragAxisProc());
        itemS_UI.ButtonLongPressAction = OnLongPressButton;
        // Whoever taps a present may not know that it has to be carried.
        itemS_UI.OnCloseViewItemInfoAction = () => TouchUI.Instance?.ShowHint("SKINSHIP_HINT_GIFT");
        UpdateItemData(itemData);
    }

    /// <summary>Shows an item, with sparkles if the character likes it.</summary>
    public static void Show(ItemSUI icon, ItemDataManager.ItemData itemData)
    {
        icon.Init(itemData);
        var preference = TouchSystem.PreferenceFor(itemData.MasterData?.item_code);
        icon.ActiveParticle_S = preference == ItemPreference.LIKE;
        icon.ActiveParticle_L = preference == ItemPreference.LOVE;
    }

    public void UpdateItemData(ItemDataManager.ItemData data)
    {
        ItemData = data;
        HaveCount = data.TotalCount;
        UpdateItemInfo();
    }

    void UpdateItemInfo()
    {
        itemS_UI.UpdateParam((ItemType)ItemData.ItemType, HaveCount);
        itemS_UI.Node.Active = HaveCount > 0;
    }

    void UseCount()
    {
        HaveCount--;
        UpdateItemInfo();
    }

    void OnLongPressButton()
    {
        // A held key carries nothing.
        if (Input.IsHeld())
            CreateGrabItem();
    }

    /// <summary>Whether a drag goes sideways and not along the list.</summary>
    public static bool IsSideways(Vector2 drag, float verticalDegrees) =>
        float.RadiansToDegrees(MathF.Atan2(MathF.Abs(drag.X), MathF.Abs(drag.Y))) > verticalDegrees;

    IEnumerator CheckDragAxisProc()
    {
        var start = TouchManager.Finger;
        while (GetTouchInfo() is MultiTouchInfo.BEGAN or MultiTouchInfo.MOVED or MultiTouchInfo.HOLD_DOWN)
        {
            var drag = TouchManager.Finger - start;
            if (drag.Length() > InputSystem.DragThreshold)
            {
                if (!IsEnableJudgeScroll || IsSideways(drag, swipeAxisVertical))
                    CreateGrabItem();
                yield break;
            }
            yield return null;
        }
    }

    void CreateGrabItem()
    {
        // A shake can lock the menu under a finger that is already down.
        if (GrabItemManager.IsExistGrabItem() || TouchItemMenuUI.Instance is { IsCovered: true })
            return;
        if (ItemUICreator.CreateGrabItemUI(this) is not { } copy)
            return;
        isUseItem = false;
        UseCount();
        ItemMenu.EnableScroll = false;
        EnableViewItemInfo = false;
        copy.UseItemProc = Use;
        copy.ReleaseItem = Release;
        OnCreateGrabItem?.Invoke(copy);
        GrabItemManager.SetGrabItem(copy);
        TouchSoundSystem.PlaySE(SeId.VisitItemTake);
    }

    void Use()
    {
        isUseItem = true;
        ItemMenu.UseItem(this);
        OnUseItem?.Invoke();
    }

    void Release()
    {
        ItemMenu.EnableScroll = true;
        EnableViewItemInfo = true;
        if (!isUseItem)
        {
            HaveCount++;
            UpdateItemInfo();
            Node.Get<ClipPlayer>()?.Play("Return");
        }
        OnReleaseGrabItem?.Invoke();
    }
}
