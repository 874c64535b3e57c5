namespace KITRA.Shop.Modal;

using System.Numerics;
using global::Common.Modal;
using KITRA.Common;
using KITRA.Common.Item;
using DialogButton = KITRA.Modal.Button;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>
/// A purchase arrives: its picture lands and bursts open, and the goods hop to their places. Button, veil and back key all
/// acknowledge it.
/// </summary>
public sealed class ModalGetSet : ModalBase
{
    const float Room = 528,
        WidestStep = 170,
        LandSeconds = .28f,
        BurstSeconds = .6f,
        HopSeconds = .35f,
        CountsAfter = .2f;

    public required Text titleText,
        messageText;
    public required DialogButton okButton;
    public required RawPicture pack;
    public required GoodsTile tile;
    public required Particles sparks;

    readonly List<GoodsTile> tiles = [];

    /// <summary>The player has seen the goods and goes back to the shop.</summary>
    public static event Action? Acknowledged;

    /// <summary>Shows one purchase after another, each until the player has seen it.</summary>
    public static IEnumerator ShowGoods(params MasterLineup[] arrived)
    {
        using var series = new DialogSeries();
        for (var i = 0; i < arrived.Length; i++)
        {
            // The last one closes the series.
            if (i == arrived.Length - 1)
                series.Dispose();
            yield return Show(arrived[i], heldBefore: null, toCome: arrived[(i + 1)..]);
        }
    }

    /// <param name="master">What was bought.</param>
    /// <param name="heldBefore">How much of each item there was, where the caller knows it.</param>
    /// <param name="toCome">What has arrived too, but is shown later.</param>
    public static IEnumerator Show(MasterLineup master, IReadOnlyDictionary<int, int>? heldBefore, params MasterLineup[] toCome)
    {
        if (Manager.GetModalGetSet() is not { } receipt)
            yield break;
        receipt.Init(master, heldBefore, toCome);
        yield return receipt.WaitForAnswer();
        yield return receipt.Finish(true);
    }

    /// <summary>The same in a short message.</summary>
    public static void Tell(MasterLineup.RewardItem reward)
    {
        ToastCommonManager.SetToastCommon(
            LocalizeManager.Format("COMMON_SHOP_GET_MESSAGE", CountText.Title(reward.item_id, reward.count), reward.count)
        );
        Acknowledged?.Invoke();
    }

    void Init(MasterLineup master, IReadOnlyDictionary<int, int>? heldBefore, MasterLineup[] toCome)
    {
        Bind(okButton, "SHOP_MODAL_GETSET_OK_BTN", OnBackKey);
        BindVeil();
        Show();
        titleText.Value = LocalizeManager.Get("SHOP_MODAL_GETSET_TITLE");
        messageText.Value =
            master.Scraps == null
                ? LocalizeManager.Format("SHOP_MODAL_GETSET_MESSAGE", master.lineup_title)
                : LocalizeManager.Format("SHOP_MODAL_GETSET_SCRAPS", master.lineup_title, master.reward_item[0].count);
        AddTiles(master, heldBefore, toCome);
        StartRoutine(Arrive(master.GetProductImagePath(bOnlyImage: tiles.Count == 1)));
    }

    protected override void OnBackKey()
    {
        Acknowledged?.Invoke();
        Answer(null);
    }

    void AddTiles(MasterLineup master, IReadOnlyDictionary<int, int>? heldBefore, MasterLineup[] toCome)
    {
        if (master.card_id > 0)
            AddTile()?.ShowCard(master.card_id);
        foreach (var kind in ItemsOf(master))
        {
            var id = kind.First().Id;
            var count = kind.Sum(item => item.Count);
            var now =
                ItemDataManager.HeldCount(id)
                - toCome.SelectMany(ItemsOf).Where(other => other.Key == kind.Key).Sum(other => other.Sum(item => item.Count));
            AddTile()?.ShowItem(id, count, heldBefore?.GetValueOrDefault(id, now) ?? now - count, now);
        }
        foreach (var reward in master.reward_collection)
            AddTile()?.ShowCollection(reward.collection_id);
    }

    /// <summary>The items that a lineup brings, by kind: paid and free premium currency are two items, and one to the player.</summary>
    static IEnumerable<IGrouping<int, (int Id, int Count)>> ItemsOf(MasterLineup master)
    {
        // A lineup that has just sold out is no longer listed.
        var items = Utility.FindLineup(master.lineup_id)?.reward_item.Select(item => (Id: item.item_id, Count: item.count))
            ?? master.reward_item.Select(item => (Id: item.item_id, Count: item.count));
        return items.GroupBy(item => ShopTexts.IsRurerEdev(item.Id) ? 0 : item.Id);
    }

    GoodsTile? AddTile()
    {
        if (Instantiate(tile, tile.Node.Parent) is not { } made)
            return null;
        tiles.Add(made);
        return made;
    }

    IEnumerator Arrive(string? packPath)
    {
        var step = Math.Min(WidestStep, Room / Math.Max(tiles.Count, 1));
        var size = Math.Min(1, (step - 16) / GoodsTile.Width);
        if (!string.IsNullOrEmpty(packPath))
        {
            Utility.LoadImage(packPath, pack);
            SetActive(pack.Node.Parent, true);
            yield return Wait.Seconds(BurstSeconds);
            SetActive(pack.Node.Parent, false);
        }
        else
            yield return Wait.Seconds(LandSeconds);
        sparks.Node.Active = true;
        foreach (var (index, goods) in tiles.Index())
        {
            SetActive(goods, true);
            goods.Node.Scale = Vector2.Zero;
            Tween.Scale(goods.Node, new(size), HopSeconds, Curve.Spring);
            Tween.Move(goods.Node, new((index - (tiles.Count - 1) / 2f) * step, 0), HopSeconds, Curve.Out);
        }
        yield return Wait.Seconds(HopSeconds + CountsAfter);
        tiles.ForEach(goods => goods.Count());
    }
}

/// <summary>One of the goods that a purchase brought, over what was held of it and is held now.</summary>
public sealed class GoodsTile : UIBase
{
    public const float Width = 108;
    const float CountSeconds = .5f;

    public required Node icon,
        counts;
    public required Text beforeText,
        nowText;

    int before,
        now;

    public void ShowCard(int cardId) => RewardIcons.AddCard(icon, cardId);

    public void ShowCollection(int collectionId) => RewardIcons.AddCollection(icon, collectionId);

    public void ShowItem(int itemId, int count, int heldBefore, int heldNow)
    {
        RewardIcons.AddItem(icon, itemId, count);
        before = heldBefore;
        now = heldNow;
        beforeText.Value = $"{before:#,0}";
    }

    /// <summary>Shows the old number and counts from there to the new one.</summary>
    public void Count()
    {
        if (now == before)
            return;
        ShowShare(0);
        counts.Active = true;
        Tween.Run(Node, ShowShare, CountSeconds, Curve.Out);
    }

    void ShowShare(float share) => nowText.Value = $"{before + (int)MathF.Ceiling((now - before) * share):#,0}";
}
