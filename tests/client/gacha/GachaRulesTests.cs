namespace Tests.Client;

using KITRA.CardCutin;
using KITRA.Data;
using KITRA.Gacha;
using KITRA.Gacha.Direction;
using KITRA.Gacha.UI;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;

/// <summary>The arithmetic of the fortune boards, without a screen.</summary>
public sealed class GachaRulesTests : StoreStage
{
    [Theory]
    [InlineData(3.8f, "3.80")]
    [InlineData(.02f, "0.02")]
    [InlineData(3.456f, "3.45")]
    public void Odds_are_cut_after_two_decimals_without_losing_a_hundredth(float rate, string shown) =>
        LotInfo.Percent(rate).ShouldBe(shown);

    [Fact]
    public void The_glass_gets_one_sign_of_the_table_for_each_letter()
    {
        for (var count = 0; count <= 10; count++)
        for (var i = 0; i < 50; i++)
            TextGenerator.Generate(count).ShouldMatch($"^[a-y12]{{{count}}}$");
        TextGenerator.Generate(10).ShouldMatch("^[a-y]{0,2}[12](pride|greed|envy|wrath|lust)[12][a-y]{2,}$");
    }

    [Theory]
    [InlineData(ItemType.Gacha, GachaFreeType.First, 10, true)]
    [InlineData(ItemType.Gacha, GachaFreeType.None, 10, false)]
    [InlineData(ItemType.Gacha, GachaFreeType.None, 9, true)]
    [InlineData(ItemType.Gacha, GachaFreeType.None, 0, false)]
    [InlineData(ItemType.RurerEdev, GachaFreeType.None, 9, false)] // gems are saved for ten
    public void One_letter_comes_before_ten_if_it_is_free_or_has_a_ticket_and_ten_cannot_be_paid(
        ItemType cost,
        GachaFreeType free,
        int owned,
        bool isNext
    )
    {
        const int Board = 7,
            Paid = 4;
        Master = new();
        Master.master_item.list = [new() { item_id = Paid, item_type = (int)cost }];
        Master.master_gacha.list =
        [
            new() { gacha_id = Board, mode = [Mode(GachaModeType.Single, 1), Mode(GachaModeType.TenCount, 10)] },
        ];
        ItemDataManager.Set(new Item { list = [new() { id = Paid, free_count = owned }] });
        var board = new GachaDataManager.GachaData
        {
            Data = new()
            {
                id = Board,
                mode =
                [
                    new()
                    {
                        id = (int)GachaModeType.Single,
                        is_valid = 1,
                        free_type = (int)free,
                    },
                    new() { id = (int)GachaModeType.TenCount, is_valid = 1 },
                ],
            },
        };

        new DrawOffer(board, GachaModeType.Single).ComesBefore(new(board, GachaModeType.TenCount)).ShouldBe(isNext);

        static MasterGacha.List.Mode Mode(GachaModeType type, int price) =>
            new()
            {
                mode_id = (int)type,
                mode_type = (int)type,
                cost = [new() { item_id = Paid, need_count = price }],
            };
    }

    [Fact]
    public void Duplicates_of_one_batch_show_their_steps_in_order()
    {
        Master = new();
        Master.master_chara_card.list = [new() { card_id = 1, rarity = 2 }];
        Master.master_item.list = [new() { item_id = 4 }];
        CardDataManager.SetCard(new CharaCard { list = [new() { card_id = 1, skill_level = 7 }] });
        ItemDataManager.Set(new Item { list = [new() { id = 4, free_count = 20 }] });

        var entries = CutinEntries
            .Of([Raise(), Release(4, 5), Raise(), Release(99, 1), Release(4, 3), Raise()], false)
            .Cast<CardCutinData>()
            .ToList();

        entries.Where(x => x.IsSkillUP).Select(x => (x.PrevSkillLV, x.NextSkillLV)).ShouldBe([(4, 5), (5, 6), (6, 7)]);
        entries.Where(x => !x.IsSkillUP).Select(x => (x.PrevCount, x.NextCount)).ShouldBe([(12, 17), (17, 20)]);

        static CardResult Raise() =>
            new()
            {
                card_id = 1,
                card_type = 1,
                result_type = (int)GachaResultType.Overlaid,
            };

        static CardResult Release(int item, int count) =>
            new()
            {
                card_id = 1,
                card_type = 1,
                result_type = (int)GachaResultType.Release,
                item = [new() { id = item, count = count }],
            };
    }
}
