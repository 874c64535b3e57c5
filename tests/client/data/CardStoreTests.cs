namespace Tests.Client;

using Engine;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static KITRA.Data.CardDataManager;

public sealed class CardStoreTests : StoreStage
{
    /// <summary>Cards 1 to 4 of characters 3, 2, 1 and of nobody, each rarer than the one before; memories 11 and 12.</summary>
    public CardStoreTests()
    {
        Master = new();
        Master.master_chara_card.list =
        [
            .. Enumerable
                .Range(1, 4)
                .Select(i => new MasterCharaCard.List
                {
                    card_id = i,
                    chara_id = 4 - i,
                    rarity = i,
                    type_lust = i == 2 ? 1 : 0,
                    param_greed = 1,
                }),
        ];
        Master.master_memory_card.list = [new() { card_id = 11, rarity = 5 }, new() { card_id = 12, rarity = 1 }];
        Master.master_fragment.list =
        [
            .. new[] { 1, 2, 11 }.Select(i => new MasterFragment.List
            {
                item_id = 100 + i,
                card_id = i,
                card_type = i < 10 ? 1 : 2,
                need_num = 10,
            }),
        ];
    }

    static void Own(params int[] cards) =>
        SetCard(
            new()
            {
                list =
                [
                    .. cards.Select(id => new CharaCard.List
                    {
                        id = 1000 + id,
                        card_id = id,
                        skill_level = 1,
                    }),
                ],
            }
        );

    static void Collect(params (int Item, int Count)[] fragments) =>
        SetFragment(new() { list = [.. fragments.Select(x => new Fragment.List { item_id = x.Item, have_num = x.Count })] });

    [Fact]
    public void A_newer_row_takes_the_place_of_the_card_and_an_unknown_card_stays_out()
    {
        Own(2, 1, 99);
        var before = GetCharaCardByCardID(2)!;
        before.UseMovieStill(0, false);
        SetCard(
            new()
            {
                list =
                [
                    null!,
                    new()
                    {
                        id = 1002,
                        card_id = 2,
                        level = 7,
                    },
                ],
            }
        );
        chara.Select(x => x.charaCard.card_id).ShouldBe([2, 1]);
        (
            before.charaCard.level,
            GetCharaCardByID(1002)!.charaCard.level,
            GetCharaCardByCardID(2)!.GetUseMovieStillNum(0)
        ).ShouldBe((0, 7, 0));
        (IsHave(2), IsHave(99), GetCardFragmentByItemId(101).fragment.have_num, fragment.Count).ShouldBe((true, false, 0, 0));
    }

    [Theory]
    [InlineData(1, 100), InlineData(2, 188), InlineData(10, 892), InlineData(11, 920), InlineData(20, 1100)]
    public void A_card_grows_by_its_level(int level, int param)
    {
        Master.master_card_lv.normal_parameter_cap = 80;
        Master.master_chara_card.list![0].param_envy = 100;
        Master.master_chara_card.list[0].max_param_envy = 1100;
        GetCharaCardByCardID_NoUser(1, level).charaCard.param_envy.ShouldBe(param);
    }

    [Fact]
    public void Enough_fragments_are_told_once_until_they_are_used_up()
    {
        Collect((101, 10), (102, 12), (111, 9));
        NewNotices().ShouldBe("CardFragment");
        Collect((101, 11));
        NewNotices().ShouldBeEmpty();
        // Nor does the next start tell of them again.
        AllReset();
        Collect((101, 11), (102, 12));
        NewNotices().ShouldBeEmpty();
        Collect((101, 1));
        Collect((101, 10));
        NewNotices().ShouldBe("CardFragment");
    }

    [Theory]
    [InlineData(CardSortType.rare, true, new[] { 1, 2, 4, 3 })] // 3 moves, which ranks it above 4
    [InlineData(CardSortType.rare, false, new[] { 3, 4, 2, 1 })]
    [InlineData(CardSortType.chara, true, new[] { 4, 3, 2, 1 })] // nobody's card first, then by name
    [InlineData(CardSortType.chara, false, new[] { 4, 1, 2, 3 })]
    public void Cards_are_listed_in_the_order_asked_for(CardSortType by, bool isAsc, int[] cards)
    {
        var texts = new PackageWriter();
        texts.Add("texts/names", "key\tja\ten\nCONTACTS_CHARA1\t\tAnn\nCONTACTS_CHARA2\t\tBob\nCONTACTS_CHARA3\t\tCid\n");
        var path = Path.Combine(Folder, "texts.pack");
        texts.Save(path);
        var package = Engine.Assets.Mount(Package.Open(path));
        LocalizeManager.Unload();
        LocalizeManager.LoadFromResources();
        Master.master_character.list = [new() { character_id = 3 }, new() { character_id = 1 }, new() { character_id = 2 }];
        Master.master_chara_card.list![2].is_anime = 1;
        Master.master_chara_card.list[2].rarity = 4;
        Own(3, 1, 4, 2);
        GetCharaCardList(by, isAsc, null, [], false).Select(x => x.charaCard.card_id).ShouldBe(cards);
        GetCharaCardList(by, isAsc, [4], null, false).Length.ShouldBe(2);
        GetCharaCardList(by, isAsc, null, [(int)SinsType.lust], false).Single().charaCard.card_id.ShouldBe(2);
        (GetCharaCardByCardID(1)!.charaCard.card_id, chara[0].charaCard.card_id).ShouldBe((1, cards[0]));
        Engine.Assets.Unmount(package);
        LocalizeManager.Unload();
    }

    [Theory, InlineData(true, new[] { 102, 101, 111 }), InlineData(false, new[] { 102, 111, 101 })]
    public void Fragments_that_are_enough_come_first_either_way(bool isAsc, int[] items)
    {
        Collect((111, 1), (102, 10), (101, 1));
        GetCardFragmentList(CardSortType.rare, isAsc, null, null, 0, true).Select(x => x.fragment.item_id).ShouldBe(items);
        GetCardFragmentList(CardSortType.rare, isAsc, null, null, (int)CardType.Memory, true).Length.ShouldBe(1);
    }
}
