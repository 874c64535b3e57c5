/*
 * Builds master data and a player's answer in memory, then times filling the stores from it,
 * querying them and sorting them. Run first puts the master lists into ResponseCache, then
 * prepares the records that the timed work caches. The three measurements depend on their order,
 * since the second and third use what the last round of the first left in the stores. Measure does
 * the repeating and prints a median.
 */
namespace Bench;

using System.Diagnostics;
using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using static KITRA.Data.CardDataManager;

/// <summary>What a large collection costs: taking it from an answer, asking about every row, sorting it.</summary>
static class Stores
{
    const int Cards = 300,
        Characters = 13,
        Things = 200;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("kitra-bench").FullName;
        Files.Start("bench", folder);
        int[] ids = [.. Enumerable.Range(1, Cards)];
        // The local name below refers to this same object, so the lists assigned through it are
        // what readers of the cache see.
        ResponseCache.MetaGetData = new();
        var master = ResponseCache.MetaGetData;
        // The remainders spread the cards out: rarity runs from 1 to 5 and chara_id from 0 to 12,
        // so card 14 gets rarity 5 and character 1.
        master.master_chara_card.list =
        [
            .. ids.Select(id => new MasterCharaCard.List
            {
                card_id = id,
                rarity = 1 + id % 5,
                chara_id = id % Characters,
                type_lust = 1,
            }),
        ];
        // Memory cards are numbered from 1001 and fragments from 5001, which keeps both clear of
        // the character cards' 1 to 300. The player's records further down must use the same
        // offsets to match these rows.
        master.master_memory_card.list =
        [
            .. ids.Select(id => new MasterMemoryCard.List { card_id = 1000 + id, rarity = 1 + id % 5 }),
        ];
        master.master_fragment.list =
        [
            .. ids.Select(id => new MasterFragment.List
            {
                item_id = 5000 + id,
                card_id = id,
                card_type = 1,
                need_num = 10,
            }),
        ];
        master.master_collection.list =
        [
            .. Enumerable
                .Range(1, Things)
                .Select(id => new MasterCollection.List { collection_id = id, collection_type = (int)CollectionType.Voice }),
        ];

        // The values are out of order and repeat, which gives the sort real work: ids 1, 2 and 15
        // get 7, 14 and 5, and id 101 gets 7 again.
        var cards = new CharaCard
        {
            list =
            [
                .. ids.Select(id => new CharaCard.List
                {
                    id = id,
                    card_id = id,
                    param_lust = id * 7 % 100,
                }),
            ],
        };
        var memories = new MemoryCard { list = [.. ids.Select(id => new MemoryCard.List { id = id, card_id = 1000 + id })] };
        // The counts run from 0 to 19 against a need_num of 10, so half of the cards have enough
        // fragments and half do not.
        var fragments = new Fragment
        {
            list = [.. ids.Select(id => new Fragment.List { item_id = 5000 + id, have_num = id % 20 })],
        };
        var items = new Item { list = [.. ids.Select(id => new Item.List { id = id, free_count = id })] };
        var wardrobes = new Collection
        {
            list =
            [
                .. Enumerable
                    .Range(1, Characters)
                    .Select(who => new Collection.List
                    {
                        id = who,
                        voice_list = [.. Enumerable.Range(1, Things).Select(id => new Collection.List.VoiceList { id = id })],
                    }),
            ],
        };
        // Four lists of 300 make the 1,200 rows in the printed name. The 13 wardrobes with 200
        // voices each come on top of that.
        ResponseBase[] answer = [cards, memories, fragments, items, wardrobes];

        // AllReset runs before each round and outside its timing, so a round does not start with
        // the rows of the one before.
        Measure(
            "stores filled from an answer of 1,200 rows",
            () =>
            {
                foreach (var record in answer)
                    record.Cache();
            },
            AllReset
        );
        // No reset here: the questions need the filled stores. The lookups marked with an
        // exclamation mark must find their row, or the round ends in an exception.
        Measure("five questions about each of 300 cards", () =>
        {
            foreach (var id in ids)
                _ = (
                    GetCharaCardByID(id),
                    GetCharaCardByCardID(id)!.GoodSin(),
                    GetCardFragmentByCardId(id)!.IsComplete,
                    ItemDataManager.IsEnough(id, 5),
                    DressupCollectionManager.IsHaveCollection(id)
                );
        });
        Measure("300 cards sorted by their appeal in a battle", () =>
            GetCharaCardList(CardSortType.param, false, null, null, true)
        );
        FrameLoop.Reset();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Runs the work twice as often as it counts: the first half only warms up code and caches.
    /// With 30 rounds there are 60 runs, and the median comes from the last 30.
    /// </summary>
    static void Measure(string name, Action work, Action? before = null)
    {
        var times = new Times();
        var rounds = Effort.Of(30);
        for (var i = 0; i < 2 * rounds; i++)
        {
            before?.Invoke();
            var start = Stopwatch.GetTimestamp();
            work();
            if (i >= rounds)
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Report.Line(name, times.At(.5), "ms");
    }
}
