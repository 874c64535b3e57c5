namespace KITRA.Shop.UI;

using KITRA.Network.Response;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;

/// <summary>The rosette of a discount.</summary>
public sealed class SaleMarkUI : UIBase
{
    public required Text numText,
        offText;

    public void Init(int value)
    {
        numText.Value =
            LocalizeManager.Format("SHOP_SALE_DISCOUNT_NUM", value) + LocalizeManager.Get("SHOP_SALE_DISCOUNT_NUM_FMT");
        offText.Value = LocalizeManager.Get("SHOP_SALE_DISCOUNT");
    }
}

/// <summary>The ribbon of a bonus.</summary>
public sealed class BonusMarkUI : UIBase
{
    public required Text numBonusText;

    public void Init(int value, bool isRurerEdev)
    {
        var unit = isRurerEdev
            ? LocalizeManager.Get("SHOP_BONUS_NUM_FMT_2", value != 1)
            : LocalizeManager.Get("SHOP_BONUS_NUM_FMT");
        var amount = LocalizeManager.WithUnit(LocalizeManager.Format("SHOP_BONUS_NUM", value), unit);
        numBonusText.Value = $"{LocalizeManager.Get("SHOP_BONUS")} <b>{amount}</b>";
    }
}

/// <summary>The little head of a character whom a support item helps.</summary>
public sealed class CharaIconUI : UIBase
{
    public required RawPicture charaImage;

    public void Init(MasterCharacter.List? charaData)
    {
        if (charaData != null)
            LoadCharaImage(charaData.LittleIconPath);
    }

    void LoadCharaImage(string path) => Utility.LoadImage(path, charaImage);
}

/// <summary>Splits a pack's premium currency into its paid and its free part, where the two are shown apart.</summary>
public sealed class VizidAraraInfoUI : UIBase
{
    /// <summary>Each number lies below its caption and is hidden with it.</summary>
    public required Text textCharge,
        textChargeNum,
        textFree,
        textFreeNum;

    /// <summary>What the captions' text keys begin with.</summary>
    public string captionKey = "SHOP_PRODUCT_REWARD_INFO_";

    public void Set(Lineup? lineup)
    {
        GetRewardCount(lineup, out var paid, out var free);
        SetActive(this, SpendingMode.IsOn && paid + free > 0);
        SetPointText(paid, textCharge, textChargeNum, captionKey + "PAID");
        SetPointText(free, textFree, textFreeNum, captionKey + "NO_PAID");
    }

    static void GetRewardCount(Lineup? lineup, out int paid, out int free)
    {
        int Sum(bool isPaid) =>
            (lineup?.reward_item ?? [])
                .Where(reward => ShopTexts.IsRurerEdev(reward.item_id) && ShopTexts.IsPaid(reward.item_id) == isPaid)
                .Sum(reward => reward.count);
        paid = Sum(true);
        free = Sum(false);
    }

    static void SetPointText(int count, Text? title, Text? number, string titleLabel)
    {
        SetActive(title, count > 0);
        SetText(title, LocalizeManager.Get(titleLabel));
        SetText(number, LocalizeManager.FormatPlural("SHOP_PRODUCT_REWARD_NUM_2", count));
    }
}

/// <summary>Counts a shown number from one value to another, after a moment in which the old one can be read.</summary>
public static class NumberCounter
{
    const float Delay = 1,
        Seconds = 1;

    public static IEnumerator Count(int from, int to, Action<int> show)
    {
        yield return Wait.Seconds(Delay);
        var shown = from;
        for (var elapsed = Clock.Delta; elapsed < Seconds && Math.Abs((long)to - shown) > 1; elapsed += Clock.Delta)
        {
            shown += (int)(((double)to - shown) * elapsed / Seconds);
            show(shown);
            yield return null;
        }
        show(to);
    }
}
