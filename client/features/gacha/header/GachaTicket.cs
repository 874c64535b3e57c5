/*
 * Shows how many of one item the player holds and lets the number run when that changes. Init sets
 * the item, and OnFrame compares the held count with the last one seen. OnEnable writes the number
 * at once instead, so a change made while the counter was hidden isn't animated.
 */
namespace KITRA.Gacha.Header;

using KITRA.Common;
using KITRA.Common.Header;
using ModalManager = KITRA.Modal.ModalManager;

/// <summary>Counts one of the items that open letters, follows its changes, and explains it when tapped.</summary>
public sealed class GachaTicket : CurrencyBase
{
    public required RawPicture icon;
    public required Button button;

    /// <summary>
    /// The count that the display shows or is running towards, not clamped.
    /// </summary>
    int oldHaveCount;

    public int ItemId { get; private set; }

    public void Init(int itemId)
    {
        ItemId = itemId;
        if (ResponseCache.GetMasterItem(itemId) is { } master)
            PictureRequest.Load(master.ItemHeaderIconPath, icon);
        SetButtonListener(button, () => ModalManager.OpenItemDetail(ItemDataManager.Get(itemId)));
    }

    /// <summary>
    /// Limits only what is displayed, so OnFrame still compares the true counts.
    /// </summary>
    public override void SetHaveNum(int haveCount) => base.SetHaveNum(Math.Clamp(haveCount, 0, (int)MaxVisible.GACHATICKET));

    protected override void OnEnable() => InitOldHaveCount();

    void InitOldHaveCount()
    {
        oldHaveCount = Held();
        SetHaveNum(oldHaveCount);
    }

    protected override void OnFrame()
    {
        var now = Held();
        if (now == oldHaveCount)
            return;
        // Ends a run still under way, so that two don't write the number at once. The new run
        // starts from the last target: if 3 was running to 5 and 6 are now held, it goes from 5 to
        // 6.
        StopAllRoutines();
        StartRoutine(
            now > oldHaveCount
                ? NumUpProc(oldHaveCount, now, CountSeconds, CountDelay)
                : NumDownProc(oldHaveCount, now, CountSeconds, CountDelay)
        );
        // Set now rather than when the run ends, or the next frame would start the same run again.
        oldHaveCount = now;
    }

    int Held() => ItemDataManager.TotalCountByItemId(ItemId);
}
