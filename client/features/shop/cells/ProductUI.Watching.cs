namespace KITRA.Shop.UI;

using System.Numerics;
using KITRA.App;
using KITRA.Common;
using KITRA.Common.Header;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;

// What changes while the cell is shown: its entrance, its countdowns, the owned count, and whether it has been seen.
public sealed partial class ProductUI
{
    Countdown? closeTime,
        vipRecoveryTime;
    Routine? coHaveCount;
    int oldHaveCount;
    Node? viewport;
    Action<int>? onNotify;

    int HaveCount => ItemData is { } item ? ItemDataManager.HeldCount(item.ItemId) : 0;

    /// <summary>Calls back once, when a corner of the cell first lies inside the viewport.</summary>
    public void StartProductVisibleCheck(Node? viewport, Action<int> onNotify)
    {
        this.viewport = viewport;
        this.onNotify = onNotify;
    }

    protected override void OnEnable() => SetHaveText(oldHaveCount);

    protected override void OnLateFrame()
    {
        if (closeTime?.Update() == false)
            closeTime = null;
        if (vipRecoveryTime?.Update() == false)
            UpdateInfo();
        if (viewport != null)
            ProductVisibleCheck(viewport);
    }

    /// <summary>Only cells that are in view when the list is built rise; those of another tab are there at once.</summary>
    void Rise(float delay)
    {
        if (!Node.ActiveInTree)
            return;
        var group = Node.Need<Group>();
        group.Alpha = 0;
        Tween.Run(
            Node,
            share =>
            {
                var left = MathF.Pow(1 - share, 4);
                group.Alpha = 1 - left;
                Node.Shift = new(0, -RiseHeight * left);
            },
            RiseSeconds,
            delay: delay
        );
    }

    void UpdateCloseTime(Lineup record)
    {
        var hasEnd = record.IsLimitedTimeProduct() && record.Close > DateTime.MinValue && record.Close < DateTime.MaxValue;
        SetActive(limitTimePlate, hasEnd);
        SetActive(limitTimeText, hasEnd);
        closeTime = hasEnd ? new(limitTimeText, record.Close, "SHOP_PRODUCT_LIMIT_TIME", "SHOP_PRODUCT_LIMIT_TIME_OVER") : null;
    }

    /// <summary>A VIP product that is sold out comes back when the subscription renews.</summary>
    void UpdateVipRecoveryTime(bool isSoldOut)
    {
        var comesBack =
            UserManager.TryGetVipExpiresDateTime(out var expiry)
            && isSoldOut
            && expiry > GameTimer.Now
            && !UserManager.IsSubscriptionStateCancel();
        SetActive(recoveryTimeText, comesBack);
        vipRecoveryTime = comesBack
            ? new(recoveryTimeText, expiry, "SHOP_VIP_PRODUCT_RECOVERY_TIME", "SHOP_VIP_PRODUCT_RECOVERY_TIME2", leastDays: 1)
            : null;
    }

    void UpdateHaveItem()
    {
        var now = HaveCount;
        if (now == oldHaveCount || haveText is not { Node.Active: true })
            return;
        coHaveCount?.Stop();
        if (Node.ActiveInTree)
            coHaveCount = StartRoutine(NumberCounter.Count(oldHaveCount, now, SetHaveText));
        oldHaveCount = now;
    }

    void SetHaveText(int count) =>
        SetText(
            haveText,
            LineupMaster?.Scraps?.IsSpare == true
                ? LocalizeManager.Get("SHOP_PRODUCT_SKILL_AT_TOP")
                : LocalizeManager.Format("SHOP_ITEM_HAVE_NUM", Math.Min(count, (int)MaxVisible.DEFAULT))
        );

    void ProductVisibleCheck(Node area)
    {
        var (areaLow, areaHigh) = ScreenCorners(area);
        var (low, high) = ScreenCorners(Node);
        if (low.X > areaHigh.X || high.X < areaLow.X || low.Y > areaHigh.Y || high.Y < areaLow.Y)
            return;
        viewport = null;
        onNotify?.Invoke(LineupId);
    }

    static (Vector2 Low, Vector2 High) ScreenCorners(Node node) =>
        (node.ToScreen(node.Rect.Corner), node.ToScreen(node.Rect.Corner + node.Rect.Size));
}
