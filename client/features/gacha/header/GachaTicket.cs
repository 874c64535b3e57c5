namespace KITRA.Gacha.Header;

using KITRA.Common;
using KITRA.Common.Header;

/// <summary>Counts the player's tickets of one kind and follows their changes.</summary>
public sealed class GachaTicket : CurrencyBase
{
    public required RawPicture icon;

    int itemId,
        oldHaveCount;

    public static int[] ItemsOf(GachaItemType itemType) =>
        [
            .. (ResponseCache.MetaGetData?.master_gacha_item.list ?? [])
                .Where(row => row.type == (int)itemType)
                .Select(row => row.item_id),
        ];

    public void Init(GachaItemType itemType)
    {
        // Bundles of ten are tickets too, but their number beside the picture of a single one would be wrong.
        itemId = ItemsOf(itemType).FirstOrDefault();
        var master = ResponseCache.GetMasterItem(itemId);
        if (master != null)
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

    int Held() => ItemDataManager.TotalCountByItemId(itemId);
}
