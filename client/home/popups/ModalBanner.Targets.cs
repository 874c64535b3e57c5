/*
 * Decides where a popup's event button leads and carries out the move. TargetOf turns the popup's
 * target type into a label key and an action for ModalBanner.Init, and AppOf maps the same type to
 * a home icon. ToEvent and ToChapter prepare the quest scene before loading it: an event may play
 * an unseen promotion talk instead, and a chapter opens at the part that
 * GetLastPartIdFromChapterId finds. That method relies on IsMapOpen to keep closed maps from being
 * used.
 */
namespace KITRA.Modal;

using KITRA.SceneGacha;
using KITRA.SceneHome.App;
using KITRA.SceneQuest;
using KITRA.SceneShop;
using KITRA.SplashScreen;
using VemraUtil.Scene;

/// <summary>Where a popup's event button leads.</summary>
public enum PopupTarget
{
    /// <summary>
    /// The popup's integer EventTargetType is cast straight to this enum, so the positions are part
    /// of the data: None is 0, Gacha 1, WeekQuest 9. Inserting or reordering entries would send
    /// existing popups elsewhere.
    /// </summary>
    None,
    Gacha,
    Quest,
    Shop,
    Event,
    Mission,
    Chapter,
    Anniversary,
    Video,
    WeekQuest,
}

public sealed partial class ModalBanner
{
    /// <summary>The event button's label and what it does; null where a banner has no such button.</summary>
    static (string LabelKey, Action Move)? TargetOf(PopupDataManager.PopupData popup)
    {
        var id = popup.EventTargetId;
        // Casting a number that the enum lacks does not throw; like None and Video, it reaches the
        // last arm and gives null.
        return (PopupTarget)popup.EventTargetType switch
        {
            PopupTarget.Gacha => ("MODAL_BANNER_BUTTON_GACHA", () =>
                SceneGacha.PlayGachaScene(id, AppSceneManager.LoadOption.None)
            ),
            PopupTarget.Quest => ("MODAL_BANNER_BUTTON_QUEST", () => AppSceneManager.LoadAppScene(SceneId.SceneQuest, null)),
            PopupTarget.Shop => ("MODAL_BANNER_BUTTON_SHOP", () => ToShopScene(id)),
            PopupTarget.Event => ("MODAL_BANNER_BUTTON_EVENT", () => ToEvent(id)),
            PopupTarget.Mission => ("MODAL_BANNER_BUTTON_MISSION", () =>
                AppSceneManager.LoadAppScene(SceneId.SceneMission, SplashScreenManager.TextureType.MISSION, opening: new(id))
            ),
            PopupTarget.Chapter => ("MODAL_BANNER_BUTTON_QUEST", () => ToChapter(popup.ChapterNo, popup.ModeType)),
            PopupTarget.Anniversary => ("MODAL_BANNER_BUTTON_ANNIVERSARY", () =>
                SceneManager.StartCoroutineByInstance(ModalManager.OpenAnniversary(id))
            ),
            PopupTarget.WeekQuest => ("MODAL_BANNER_BUTTON_WEEKQUEST", () =>
                AppSceneManager.LoadAppScene(SceneId.SceneDailyQuest, null)
            ),
            _ => null,
        };
    }

    /// <summary>The app that a popup tells of, if it is one.</summary>
    public static HomeIcon? AppOf(PopupDataManager.PopupData popup) =>
        (PopupType)popup.PopupType is PopupType.Sale or PopupType.Lineup
            ? HomeIcon.Shop
            : (PopupTarget)popup.EventTargetType switch
            {
                PopupTarget.Gacha => HomeIcon.Gacha,
                PopupTarget.Quest or PopupTarget.Chapter => HomeIcon.Quest,
                PopupTarget.Shop => HomeIcon.Shop,
                PopupTarget.Event or PopupTarget.Anniversary => HomeIcon.Event,
                PopupTarget.Mission => HomeIcon.Todo,
                PopupTarget.Video => HomeIcon.Zuderirir,
                PopupTarget.WeekQuest => HomeIcon.Weekquest,
                _ => null,
            };

    static void ToShopScene(int lineupId) => SceneShop.PlayShopScene(lineupId);

    static void ToEvent(int eventId)
    {
        // A talk not yet viewed takes the place of the quest scene, provided that it has a data
        // row to mark.
        if (PromotionTalkManager.GetUnViewEventPromotionTalk(eventId) is { Data: { } row } talk)
        {
            // Marked before the talk starts, so the row reads as viewed even if playback breaks
            // off.
            row.is_view = 1;
            // Started through SceneManager and not on the popup, because PlayOpening has to
            // outlive the popup it waits for.
            SceneManager.StartCoroutineByInstance(PlayOpening(talk.ScenarioID));
            return;
        }
        // Goes before the load, so that the option is in place when the scene starts.
        SceneQuest.Option.LoadSceneQuestFromLauncher_Hant(eventId);
        AppSceneManager.LoadAppScene(SceneId.SceneQuest, SplashScreenManager.TextureType.QUEST);
    }

    /// <summary>The popup goes first, or the darkened picture of the screen would show it half closed.</summary>
    static IEnumerator PlayOpening(int scenarioId)
    {
        // The hold lasts until the routine ends, thus through both the wait for the popup and the
        // talk.
        using var leaving = new Hold(Off.Input);
        yield return Wait.While(ModalManager.IsOpen<ModalBanner>);
        yield return Adv.Manager.PlayOnWayToEvent(scenarioId);
    }

    static void ToChapter(int chapterNo, int modeType)
    {
        // Any id but 0 becomes the part to boot into. With 0 the quest scene still loads, but with
        // a flag in place of a part.
        if (GetLastPartIdFromChapterId(chapterNo, modeType) is not 0 and var partId)
            SceneQuest.Option.SetBootInfo(partId);
        else
            SceneQuest.Option.isFromHomeOrLauncher = true;
        AppSceneManager.LoadAppScene(SceneId.SceneQuest, null);
    }

    /// <summary>The part on which a chapter's map opens; 0 while that map is closed to the player.</summary>
    public static int GetLastPartIdFromChapterId(int chapterNo, int modeType)
    {
        var quests = ResponseCache.QuestGetChapter?.quest;
        // The checks run from left to right and build on each other: the chapter must have a map
        // of this mode, its quest must have master data, and that master's code is then needed to
        // ask whether the map is open.
        if (
            quests?.GetChapterByChapterNo(chapterNo)?.Get(modeType) is not { } map
            || ResponseCache.GetMasterQuest(quests.GetQuestIdFromChapterNo(chapterNo)) is not { } master
            || !IsMapOpen(master.quest_code, chapterNo, (MapType)modeType)
        )
            return 0;
        // The recorded last part wins, then the map's first part. With last_part_id 0 and parts 41
        // and 42 the result is 41; a map without parts gives 0, just as a closed one does.
        return map.last_part_id != 0 ? map.last_part_id : map.part.FirstOrDefault()?.id ?? 0;
    }

    static bool IsMapOpen(string questCode, int chapterNo, MapType type)
    {
        bool IsClear(int chapter, MapType map) => QuestClearDataManager.GetIsClearMode(questCode, chapter, (int)map);
        // Secret 3 needs Normal 3 and Secret 2 cleared, while Secret 1 needs just Normal 1. Normal
        // 3 needs Normal 2 cleared and the chapter's own requirement met. Normal 1 misses the
        // guard and falls to the last arm, which is open, as are the remaining map types.
        return type switch
        {
            MapType.Secret => IsClear(chapterNo, MapType.Normal) && (chapterNo == 1 || IsClear(chapterNo - 1, MapType.Secret)),
            MapType.Normal when chapterNo > 1 => IsClear(chapterNo - 1, MapType.Normal)
                && MasterQuestDataManager.IsClearRequirement_OpenChapter(questCode, chapterNo, null),
            _ => true,
        };
    }
}
