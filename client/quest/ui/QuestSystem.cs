namespace KITRA.SceneQuest;

using KITRA.Common;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.UI;
using VemraUtil.Scene;
using static KITRA.SceneQuest.SceneQuest;
using MapType = KITRA.Network.Response.MasterQuest.MapType;
using Part = KITRA.Network.Response.MasterQuest.List.Chapter.Mode.Part;

/// <summary>The quest scene's logic hub: its layers, the scrolling of the map, and the requests that widgets make of the states.</summary>
public sealed partial class QuestSystem : BehaviourSingleton<QuestSystem>
{
    /// <summary>Seconds of an animated scroll.</summary>
    const float AutoScrollSpeed = .5f;

    /// <summary>The map with its lanterns.</summary>
    public Group? canvasGroup_3D;

    /// <summary>The widgets over the map.</summary>
    public Group? canvasGroup_2D;
    public Group? canvasGroup_Header;
    public Group? canvasGroup_Phone;
    public ScrollView? mapScrollRect;

    public static ScrollView? MapScrollRect => Singletons.Find<QuestSystem>()?.mapScrollRect;

    public static Part? GetPartMasterData(int partID) => MasterQuestDataManager.GetMode(partID)?.Get(partID);

    public static int GetNowGetResultNum() => ComaDataManager.Map.Stars;

    public static void OnHomeButtonInTeamEdit() => Option.isBackHome = true;

    /// <summary>Hides or shows the layers while an event's page lies over them.</summary>
    public static void SetActiveCanvasGroup(bool active, bool isChangeCanvasPhone, bool isCheckLoadedHome)
    {
        if (Singletons.Find<QuestSystem>() is not { } system)
            return;
        SetActive(system.canvasGroup_2D, active);
        SetActive(system.canvasGroup_3D, active);
        SetActive(system.canvasGroup_Header, active);
        if (isChangeCanvasPhone && !(isCheckLoadedHome && SceneManager.IsLoaded(SceneId.SceneHome)))
            SetActive(system.canvasGroup_Phone, active);
        if (active)
            QuestUI.Instance?.SetMap();
    }

    /// <summary>Fades the layers out or in at once while another app covers them; their routines go on.</summary>
    public static void SetAlphaCanvasGroup(bool active)
    {
        if (Singletons.Find<QuestSystem>() is not { } system)
            return;
        Group?[] layers = [system.canvasGroup_2D, system.canvasGroup_3D, system.canvasGroup_Header, system.canvasGroup_Phone];
        foreach (var layer in layers.OfType<Group>())
        {
            layer.Alpha = active ? 1 : 0;
            layer.BlocksTouches = active;
        }
    }

    /// <summary>Puts the lantern with the mark in the middle of the screen.</summary>
    public static void SetScreenScroll()
    {
        if (MapScrollRect is { } view)
            view.HorizontalPosition = PositionShowing(view, ComaDataManager.GetFocusStageWorldPosX);
    }

    /// <summary>Moves the view until that lantern is in the middle, or several stand on both sides of it.</summary>
    public static IEnumerator AutoScreenScroll(params int[] partIDs)
    {
        if (MapScrollRect is not { } view)
            yield break;
        var from = view.HorizontalPosition;
        var to = PositionShowing(view, () => partIDs.Average(ComaDataManager.GetSpecifyFocusStageWorldPosX));
        for (var t = 0f; t < 1 && MathF.Abs(to - from) > 1e-4f; t += Clock.Delta / AutoScrollSpeed)
        {
            view.HorizontalPosition = float.Lerp(from, to, t);
            yield return null;
        }
        view.HorizontalPosition = to;
    }

    /// <summary>The position that brings a node as near to the middle as the map's ends allow. Stops the view where it is.</summary>
    static float PositionShowing(ScrollView view, Func<float> worldX)
    {
        view.StopMovement();
        var before = view.HorizontalPosition;
        view.HorizontalPosition = 0;
        var left = view.Content!.Position.X;
        var offset = worldX();
        view.HorizontalPosition = 1;
        var range = left - view.Content.Position.X;
        view.HorizontalPosition = before;
        return range > 0 ? Math.Clamp(offset / range, 0, 1) : 0;
    }

    /// <summary>Tells, once, that the player has collected enough of the item they came for.</summary>
    public static void CreateAchievedWishItemToast()
    {
        if (!Option.isItemWish || ItemDataManager.Get(Option.wishItemID) is not { Data: not null } item)
            return;
        if (item.TotalCount < Option.requireWishItemNum)
            return;
        var key = Option.IsLevelLimitExceed
            ? "QUEST_LEVELLIMIT_EXCEED_TOAST"
            : "QUEST_COMMON_TOAST_ITEM_REQUIRE NUM ACHIEVED_TEXT";
        Toast(key, Network.ResponseCache.GetMasterItem(Option.wishItemID)?.title);
        Option.InitWishItemInfo();
    }

    /// <summary>Tells of the secret map that the first clear of a map's last part has opened.</summary>
    public static void CreateOpenSecretMapToast(int clearPartID)
    {
        var map = ComaDataManager.Map;
        var secret = map.Type == MapType.NORMAL ? map.Secret : map.Next;
        if (!Option.isClearNowPlayPart && map.EndsWith(clearPartID) && secret.Exists && secret.IsOpen)
            Toast("QUEST_SECRET_MAP_OPEN_TOAST_TEXT", secret.Chapter);
    }

    static void Toast(string key, object? value) => ToastCommonManager.SetToastCommon(LocalizeManager.Format(key, value));
}
