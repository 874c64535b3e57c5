namespace KITRA.Shop.Modal;

using System.Collections;
using System.Numerics;
using Engine;
using KITRA.Network;
using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>A purchase arrives: its picture lands and bursts open, and the goods hop to their places.</summary>
public sealed class ModalGetSet : ModalGetBase
{
    const float Room = 528,
        WidestStep = 170,
        LandSeconds = .28f,
        BurstSeconds = .6f,
        HopSeconds = .35f,
        CountsAfter = .2f;

    public RawPicture? pack;
    public GoodsTile? tile;
    public Particles? sparks;

    readonly List<GoodsTile> tiles = [];
    IReadOnlyDictionary<int, int>? heldBefore;

    protected override string KeyPrefix => "SHOP_MODAL_GETSET_";

    /// <summary>For a trade, whose caller knows what was held before it.</summary>
    public void Init(MasterLineup master, IReadOnlyDictionary<int, int> heldBefore)
    {
        this.heldBefore = heldBefore;
        Init(master, onOk: null);
    }

    protected override void ShowRewards(MasterLineup master, Lineup? lineup)
    {
        if (master.card_id > 0)
            AddTile()?.ShowCard(master.card_id);
        // A lineup that has just sold out is no longer listed.
        var items =
            lineup?.reward_item.Select(item => (Id: item.item_id, Count: item.count))
            ?? master.reward_item.Select(item => (Id: item.item_id, Count: item.count));
        foreach (var item in items.GroupBy(item => item.Id, item => item.Count))
        {
            var now = Utility.HeldCount(item.Key);
            var before = heldBefore?.GetValueOrDefault(item.Key, now) ?? now - item.Sum();
            AddTile()?.ShowItem(item.Key, item.Sum(), before, now);
        }
        foreach (var reward in master.reward_collection)
            AddTile()?.ShowCollection(reward.collection_id);
        StartRoutine(Arrive(tiles.Count > 1 ? master.GetProductImagePath(false) : null));
    }

    GoodsTile? AddTile()
    {
        if (Instantiate(tile, tile?.Node.Parent) is not { } made)
            return null;
        tiles.Add(made);
        return made;
    }

    IEnumerator Arrive(string? packPath)
    {
        var step = Math.Min(WidestStep, Room / Math.Max(tiles.Count, 1));
        var size = Math.Min(1, (step - 16) / GoodsTile.Width);
        if (packPath != null)
        {
            Utility.LoadImage(packPath, pack);
            SetActive(pack?.Node.Parent, true);
            yield return Wait.Seconds(BurstSeconds);
            SetActive(pack?.Node.Parent, false);
        }
        else
            yield return Wait.Seconds(LandSeconds);
        SetActive(sparks, true);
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

    public Node? icon,
        counts;
    public Text? beforeText,
        nowText;

    int before,
        now;

    public void ShowCard(int cardId)
    {
        RewardIcons.AddCard(icon, cardId);
        SetActive(counts, false);
    }

    public void ShowCollection(int collectionId)
    {
        RewardIcons.AddCollection(icon, collectionId);
        SetActive(counts, false);
    }

    public void ShowItem(int itemId, int count, int heldBefore, int heldNow)
    {
        RewardIcons.AddItem(icon, itemId, count);
        before = heldBefore;
        now = heldNow;
        SetText(beforeText, $"{before:#,0}");
        SetText(nowText, $"{before:#,0}");
    }

    public void Count() =>
        Tween.Run(Node, share => SetText(nowText, $"{before + (int)MathF.Round((now - before) * share):#,0}"), CountSeconds, Curve.Out);
}
