namespace Tests.Client;

using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.SceneRoot;
using KITRA.Tutorial;

/// <summary>Stores at noon of one day, with master data and answers that the test makes up.</summary>
public abstract class StoreStage : IDisposable
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("store-test").FullName;

    protected StoreStage()
    {
        FrameLoop.Reset();
        Files.Start("test", Folder);
        SaveData.Forget();
        ResetList.Run();
        CallCollectionManager.Reset();
        GameTimer.SettingServerBaseTime(At(12));
    }

    public virtual void Dispose()
    {
        // Makes one that is still being written in the background needless, which would meet a folder half gone.
        SaveData.Instance.Save();
        FrameLoop.Reset();
        GameTimer.Forget();
        ResetList.Run();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>An hour of the day as the server writes it; later days beyond 24.</summary>
    protected static string At(double hour) => new DateTime(2026, 3, 10, 0, 0, 0, DateTimeKind.Utc).AddHours(hour).ToDateText();

    protected static string After(double seconds) => At(12).ToDateTime().AddSeconds(seconds).ToDateText();

    /// <summary>One frame that takes so long.</summary>
    protected static void Pass(double seconds) => FrameLoop.Step(seconds);

    protected static MetaGetData.ResponseData Master
    {
        get => ResponseCache.MetaGetData!;
        set
        {
            ResponseCache.MetaGetData = value;
            new MetaGetData { response_data = value }.CacheResponse();
        }
    }

    /// <summary>The main quest with one chapter of six nodes, the last of them cleared: all notices may come.</summary>
    protected static void FinishTutorials()
    {
        Master.master_quest = new()
        {
            list =
            [
                new()
                {
                    quest_id = 1,
                    quest_code = "001",
                    chapter =
                    [
                        new()
                        {
                            no = 1,
                            mode =
                            [
                                new()
                                {
                                    mode_type = 1,
                                    part =
                                    [
                                        .. Enumerable
                                            .Range(1, 6)
                                            .Select(id => new KITRA.Network.Response.MasterQuest.List.Chapter.Mode.Part
                                            {
                                                id = id,
                                                part_code = $"100100100{id}",
                                                part_type = 1,
                                            }),
                                    ],
                                },
                            ],
                        },
                    ],
                },
            ],
        };
        Master.master_quest.Cache();
        QuestClearDataManager.Set(
            new()
            {
                list =
                [
                    new()
                    {
                        id = 1,
                        chapter = [new() { no = 1, mode = [new() { mode_type = 1, part = [new() { id = 6, is_clear = 1 }] }] }],
                    },
                ],
            }
        );
        TutorialManager.Set(
            new()
            {
                list =
                [
                    new() { type = (int)TutorialType.Prologue, step = 19 },
                    new() { type = (int)TutorialType.Quest, step = 19 },
                ],
            }
        );
    }

    protected static string Notices =>
        string.Join(' ', SaveData.Instance.noticeMng.datas.Select(x => $"{(ToastType)x.noticeType}:{x.optionID}:{x.optionNo}"));

    /// <summary>The kinds of notices raised since the last look.</summary>
    protected static string NewNotices()
    {
        var notices = SaveData.Instance.noticeMng.datas;
        var kinds = string.Join(' ', notices.Select(x => (ToastType)x.noticeType));
        notices.Clear();
        return kinds;
    }
}
