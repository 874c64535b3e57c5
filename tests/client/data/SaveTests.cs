/*
 * Runs the save data against a real folder and checks what a restarted game finds there. Most
 * tests change SaveData.Instance, save, and call Start, which points the files at the same folder
 * again and drops the loaded instance, so the next access must read the disk. Server settings,
 * game time and cached answers are static, so the constructor and Dispose reset them between
 * tests. The last two tests, on opening times and the home grid, work without a restart.
 */
namespace Tests.Client;

using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;

public sealed class SaveTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("save-test").FullName;

    public SaveTests()
    {
        ServerSettingManager.Reset();
        GameTimer.Forget(); // a server's time of an earlier test would count
        Start();
    }

    void Start()
    {
        Files.Start("test", folder);
        SaveData.Forget();
    }

    public void Dispose()
    {
        // The test of the game day puts its own clock here, which would otherwise go on for later
        // tests.
        GameTimer.Device = TimeProvider.System;
        GameTimer.Forget();
        ResponseCache.Reset();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void What_was_saved_comes_back_and_the_rest_keeps_its_defaults()
    {
        var save = SaveData.Instance;
        (save.userData.VolumeBGM, save.userData.LanguageId, save.userData.bAutoSendAp).ShouldBe((.5f, (LanguageId)0, true));
        save.userData.LanguageId = LanguageId.Korean;
        save.userData.VolumeSE = .25f;
        save.advData.parameterData.Set("trust", 3, 7);
        save.deeplinkPopupData.Add(42);
        // The first call for 5 gives true; after the restart the same call gives false, so the
        // time of opening has to be in the save.
        save.exeAppDataMng.UpdateExecuteAppTime(5, false).ShouldBeTrue();
        save.Save().ShouldBe(0);
        save.CacheJson.ShouldContain("\"chatData\":{}");
        Start();
        save = SaveData.Instance;
        SaveData.Language.ShouldBe(LanguageId.Korean);
        (save.userData.VolumeSE, save.advData.parameterData.Get("trust"), save.deeplinkPopupData.IsViewed(42)).ShouldBe(
            (.25f, 3, true)
        );
        (save.exeAppDataMng.UpdateExecuteAppTime(5, false), save.layoutMng.LayoutLefts.Count).ShouldBe((false, 3));
    }

    [Fact]
    public void Every_setting_is_kept()
    {
        // Taken by reflection, so a new writable property is tested without a change here, as long
        // as Other knows its type.
        var settings = typeof(UserData).GetProperties().Where(one => one.CanWrite).ToList();
        // Gives a value that differs from the current one, such as 3 to 4, .5 to .25 or the first
        // enum value that is not the present choice. Null and other types throw, so a new kind of
        // setting can't pass unnoticed.
        object Other(object? value) =>
            value switch
            {
                bool on => !on,
                int number => number + 1,
                float number => number / 2,
                string text => text + "x",
                Enum choice => Enum.GetValues(choice.GetType()).Cast<object>().First(one => !one.Equals(choice)),
                _ => throw new NotSupportedException($"{value}"),
            };
        foreach (var one in settings)
            one.SetValue(SaveData.Instance.userData, Other(one.GetValue(SaveData.Instance.userData)));
        // Written down as text before the restart, since the instance it is read from is dropped
        // then.
        var chosen = settings.ConvertAll(one => $"{one.Name} {one.GetValue(SaveData.Instance.userData)}");
        SaveData.Instance.Save();
        Start();
        settings.ConvertAll(one => $"{one.Name} {one.GetValue(SaveData.Instance.userData)}").ShouldBe(chosen);
    }

    [Fact]
    public void Notices_reach_the_disk_together_and_an_older_save_never_covers_a_newer()
    {
        var save = SaveData.Instance;
        save.noticeMng.Add(1, 5, 1);
        save.noticeMng.Add(2, 6, 1);
        File.Exists(save.SavePath).ShouldBeFalse();
        Background.Publish();
        save.advData.parameterData.Set("trust", 3, 7);
        save.Save();
        // Lets everything still queued finish before the restart. If the older write of the
        // notices could land on top of Save, trust would be missing below.
        while (Background.Pending > 0)
            Background.Publish(1);
        Start();
        (SaveData.Instance.noticeMng.Get(2)?.optionID, SaveData.Instance.advData.parameterData.Get("trust")).ShouldBe((6, 3));

        SaveData.Instance.noticeMng.Add(3, 7, 1);
        Host.RaiseQuitting(); // before the next frame
        FrameLoop.Reset();
        Start();
        SaveData.Instance.noticeMng.Get(3)?.optionID.ShouldBe(7);
    }

    [Fact]
    public void A_damaged_file_is_kept_aside_and_the_game_starts_clean()
    {
        SaveData.Instance.userData.LanguageId = LanguageId.Korean;
        SaveData.Instance.Save();
        var path = SaveData.Instance.SavePath;
        // Eight bytes off the end leave a file that exists but is no longer whole.
        File.WriteAllBytes(path, File.ReadAllBytes(path)[..^8]);
        Start();
        SaveData.Language.ShouldBe((LanguageId)0);
        File.Exists(path + ".broken").ShouldBeTrue();
        // The damaged file was moved, not copied: nothing is left at the path, so another load
        // finds no file.
        SaveData.Instance.Load().ShouldBe((int)VemraUtil.LocalSaveData.Status.FileNotFound);
    }

    /// <summary>
    /// Held for 200 ms, the file is waited for and read; held for 3000 ms, loading gives up with
    /// defaults and IsHeld set. The next save then puts the unread file aside as .held, unless it
    /// is gone by then, as in the third case.
    /// </summary>
    [Theory]
    [InlineData(200, LanguageId.Korean, false)]
    [InlineData(3000, (LanguageId)0, true)]
    [InlineData(3000, (LanguageId)0, true, true)]
    public async Task A_file_that_another_program_holds_is_waited_for_or_kept(
        int milliseconds,
        LanguageId read,
        bool isHeld,
        bool isGoneThen = false
    )
    {
        SaveData.Instance.userData.LanguageId = LanguageId.Korean;
        SaveData.Instance.Save();
        var path = SaveData.Instance.SavePath;
        var before = File.ReadAllBytes(path);
        var holder = new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        // Must run beside the test, as reading Language below blocks until the file is free or the
        // wait is over.
        var release = Task.Run(async () =>
        {
            await Task.Delay(milliseconds);
            await holder.DisposeAsync();
        });
        Start();
        (SaveData.Language, SaveData.Instance.IsHeld).ShouldBe((read, isHeld));
        await release;
        if (isGoneThen)
            File.Delete(path);
        SaveData.Instance.Save().ShouldBe(0);
        var isKept = isHeld && !isGoneThen;
        File.Exists(path + ".held").ShouldBe(isKept);
        if (isKept)
            File.ReadAllBytes(path + ".held").ShouldBe(before);
    }

    [Fact]
    public void Deleting_starts_over_as_on_a_new_device()
    {
        SaveData.Instance.userData.bReviewFinished = true;
        SaveData.Instance.Save();
        // No Start follows, so DeleteData itself has to replace the loaded instance as well as
        // remove the file.
        SaveData.DeleteData();
        (SaveData.Instance.userData.bReviewFinished, File.Exists(SaveData.Instance.SavePath)).ShouldBe((false, false));
    }

    /// <summary>
    /// Hours count from midnight of one day, and the game day changes at 4, thus at hours 28 and
    /// 52. From 23 to 27 no border is crossed; from 23 to 51 the one at 28 is, though the clock
    /// again shows an hour before 4.
    /// </summary>
    [Theory]
    [InlineData(23, 29, true)] // last evening, now 5 in the morning
    [InlineData(23, 27, false)] // last evening, now 3 in the night
    [InlineData(27, 29, true)] // 3 in the night, now 5 in the morning of that day
    [InlineData(23, 51, true)] // an evening, now 3 in the night two days later
    public void The_first_opening_of_a_game_day_counts_from_the_border_time(int before, int now, bool isFirst)
    {
        var clock = new Clock();
        GameTimer.Device = clock;
        ResponseCache.UserLogin = new() { border_time = { border_h = 4 } };
        clock.Now = new DateTime(2026, 3, 10, 0, 0, 0, DateTimeKind.Local).AddHours(before).ToUniversalTime();
        // Only notes the earlier opening; its result doesn't matter, the second call is the one
        // judged.
        SaveData.Instance.exeAppDataMng.UpdateExecuteAppTime(1, false);
        clock.Now = clock.Now.AddHours(now - before);
        SaveData.Instance.exeAppDataMng.UpdateExecuteAppTime(1, false).ShouldBe(isFirst);
    }

    sealed class Clock : TimeProvider
    {
        /// <summary>
        /// Has to be of kind UTC: the conversion to DateTimeOffset gives a DateTime of another kind
        /// the local offset.
        /// </summary>
        public DateTime Now;

        public override DateTimeOffset GetUtcNow() => Now;
    }

    [Fact]
    public void The_home_grid_follows_master_table_and_events_and_keeps_the_players_order()
    {
        // The rows are type, sort and page. The two event rows are mere places: which events fill
        // them comes from Build.
        var master = new MasterHomeIcon
        {
            list =
            [
                .. new[]
                {
                    (HomeIcon.Quest, 1, 1),
                    (HomeIcon.Event, 2, 1),
                    (HomeIcon.Event, 3, 1),
                    (HomeIcon.Gacha, 4, 1),
                    (HomeIcon.Revivalgacha, 5, 1),
                    (HomeIcon.Mail, 1, 2),
                }.Select(x => new MasterHomeIcon.List
                {
                    type = (int)x.Item1,
                    sort = x.Item2,
                    page = x.Item3,
                }),
            ],
        };
        var layout = new HomeAppLayoutManager();
        Build((7, 1), (8, 2));
        // Revivalgacha has a row on this page but is missing, because Build passes an empty list
        // of running ones.
        Page(1).ShouldBe(["Quest 0", "Event 7", "Event 8", "Gacha 0"]);
        layout.MaxRightPageNo().ShouldBe(2);

        // The player swaps the first two; one event ends, another begins.
        var page = layout.GetPageData(1);
        page[0].layoutNumber = 2;
        page[1].layoutNumber = 1;
        layout.ResetRightLayoutNumber();
        Build((7, 1), (8, 2));
        Page(1).ShouldBe(["Event 7", "Quest 0", "Event 8", "Gacha 0"]);
        // Event 9 takes the first place, which 7 had after the swap, and with one event running
        // the second event place vanishes.
        Build((9, 1));
        Page(1).ShouldBe(["Event 9", "Quest 0", "Gacha 0"]);

        // Repeats the whole refresh on the same layout, so what lasts from one call to the next is
        // the layout's own state, the player's order included.
        void Build(params (int Id, int SortNo)[] running)
        {
            var events = running
                .Select(x => new EventIconManager.EventIconData
                {
                    Data = new() { id = x.Id, sort_no = x.SortNo },
                })
                .ToArray();
            layout.CheckVersion();
            layout.ResetEventIfChangeSortNo(events);
            layout.RemoveDefaultIcon(master);
            layout.RemoveEndedRivivalGacha([]);
            layout.AddIcons(master);
            layout.RemoveWeekQuest();
            layout.FixIcons(events, []);
        }

        string[] Page(int no) => [.. layout.GetPageData(no).Select(x => $"{x.appType} {x.eventId}")];
    }
}
