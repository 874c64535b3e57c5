namespace KITRA.Gacha.Header;

using KITRA.Common;
using KITRA.Common.Header;

/// <summary>Counts one of the items that open letters, and follows its changes.</summary>
public sealed class GachaTicket : CurrencyBase
{
    public required RawPicture icon;

    int oldHaveCount;

    public int ItemId { get; private set; }

    public void Init(int itemId)
    {
        ItemId = itemId;
        if (ResponseCache.GetMasterItem(itemId) is { } master)
            PictureRequest.Load(master.ItemHeaderIconPath, icon);
    }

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
        StopAllRoutines();
        StartRoutine(
            now > oldHaveCount
                ? NumUpProc(oldHaveCount, now, CountSeconds, CountDelay)
                : NumDownProc(oldHaveCount, now, CountSeconds, CountDelay)
        );
        oldHaveCount = now;
    }

    int Held() => ItemDataManager.TotalCountByItemId(ItemId);
}
