namespace KITRA.Debug;

using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Common.Tab;
using KITRA.Network.Response;

/// <summary>The icons, cards and dialogs that all screens share, filled from the account that is logged in.</summary>
public sealed partial class GalleryShared : UIBase
{
    public required TabViewController tabs;
    public List<Node?> pages = [];
    public required Node itemRow,
        collectionRow,
        cardRow,
        scrapRow;
    public List<CardMUI?> mediums = [];
    public required CardLUI large;
    public List<CardLUI?> smaller = [];
    public required CardPartsLUI scrap;
    public required CardRewardUI rewards;

    static Network.Api.MetaGetData.ResponseData Master => ResponseCache.MetaGetData!;

    protected override void OnCreate() =>
        tabs.OnSelect = chosen =>
        {
            for (var i = 0; i < pages.Count; i++)
                SetActive(pages[i], i == chosen);
        };

    // What lies below is not drawn, so that measurements are the gallery's own.
    protected override void OnEnable() => FadeOthers(0);

    protected override void OnDisable() => FadeOthers(1);

    void FadeOthers(float alpha)
    {
        foreach (var root in Node.Scene?.Roots ?? [])
            if (root != Node)
                root.Need<Group>().Alpha = alpha;
    }

    protected override System.Collections.IEnumerator? OnFirstFrame() => Fill();

    System.Collections.IEnumerator Fill()
    {
        yield return CardDataManager.CallCardGet(QueueType.Sync);
        ShowItems();
        ShowSmallCards();
        ShowScraps();
        ShowLargeCards();
        OfferDialogs();
    }

    static T Make<T>(string template, Node? row)
        where T : Component => Templates.Load<T>(template, row)!;

    void ShowItems()
    {
        var items = new Queue<int>(Master.master_item.list!.DistinctBy(x => x.item_type).Select(x => x.item_id));
        ItemSUI Next() => Make<ItemSUI>("ui/Item", itemRow);
        Next().Init(items.Dequeue(), 30);
        Next().Init(items.Dequeue(), 12, isBoost: true);
        Next().Init(items.Dequeue(), 0, 8);
        Next().Init(items.Dequeue(), 0, 24, 10, true);
        Next().Init(items.Dequeue(), 0, 3, 10, true);
        Next().Init(items.Dequeue(), 5, 7);
        var liked = Next();
        liked.Init(items.Dequeue(), 0);
        liked.ActiveParticle_S = true;
        var loved = Next();
        loved.Init(items.Dequeue(), 0);
        loved.ActiveParticle_L = true;
        Next().Init(-1, 1);
        Make<Common.Exp.ExpSUI>("ui/Exp", itemRow).Init(120);
        foreach (var kind in Master.master_collection.list!.GroupBy(x => x.collection_type))
            Make<ItemSUI>("ui/Item", collectionRow).Init(kind.Last().collection_id);
    }

    void ShowSmallCards()
    {
        var owned = CardDataManager
            .chara.OrderBy(x => x.master_charaCard!.rarity)
            .DistinctBy(x => x.master_charaCard!.rarity)
            .ToList();
        CardSUI Next(int i)
        {
            var view = Make<CardSUI>("ui/CardS", cardRow);
            view.Init(owned[i % owned.Count].charaCard);
            return view;
        }
        Next(0).SetNewMark(true);
        Next(1).ViewSetting(isSkill: true);
        Next(2).ViewSetting(isLevel: false, isGetTime: true);
        Next(3).ViewSetting(isLevel: false, isParam: true, useTeamDataSin: true, bMatchSin: true);
        Next(4).ViewSetting(isLevel: false, isTree: true);
        Make<CardSUI>("ui/CardS", cardRow).InitCatalogue(Master.master_memory_card.list![^1].card_id, count: 2);
    }

    void ShowScraps()
    {
        foreach (var held in CardDataManager.fragment.Where(x => x.master_fragment != null).DistinctBy(x => x.IsComplete))
        {
            var view = Make<CardPartsSUI>("ui/CardPartsS", scrapRow);
            view.Node.Name = held.IsComplete ? "Enough" : "TooFew";
            view.Init(
                held.fragment.item_id,
                haveCount: held.fragment.have_num,
                maxCount: held.master_fragment!.need_num,
                shortageIsRed: true
            );
            view.SetDetailViewEnabled(true, () => Node.Destroy());
        }
        Make<CardPartsSUI>("ui/CardPartsS", scrapRow).Init(Master.master_fragment.list![3].item_id, getCount: 5, isBoost: true);
    }

    void ShowLargeCards()
    {
        var owned = CardDataManager
            .chara.OrderByDescending(x => x.master_charaCard!.rarity)
            .Select(x => x.master_charaCard!)
            .ToList();
        var best = owned[0];
        for (var i = 0; i < mediums.Count; i++)
        {
            mediums[i]?.Init(owned[i * (owned.Count - 1) / mediums.Count].card_id, true);
            mediums[i]?.ViewSetting(bMatchSin: i == 2);
            mediums[i]?.ChangeMode(i == 1 ? 2 : 1);
        }
        large.Init(CardLUI.Type.Character, best.card_id);
        rewards.Init(best);
        smaller[0]?.Init(CardLUI.Type.Character, owned[^1].card_id);
        smaller[1]?.Init(CardLUI.Type.MemoryNoUser, Master.master_memory_card.list![^1].card_id);
        scrap.Init(CardDataManager.GetCardFragmentByCardIdIncludeNoHave(owned[1].card_id));
    }
}
