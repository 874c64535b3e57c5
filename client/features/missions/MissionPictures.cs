namespace KITRA.SceneMission;

using KITRA.Common;
using KITRA.Network.Response;

/// <summary>The downloaded pictures of missions.</summary>
static class MissionPictures
{
    const string imageBgPath = "Mission/BG/{0}",
        imageBgPatternPath = "Mission/BG/{0}_Pattern",
        imageBannerPath = "Mission/Banner/{0}_{1}",
        imageLogoPath = "Mission/Logo/{0}_{1}",
        imageIconPath = "Mission/icon/{0}",
        imagePagePath = "Mission/Page/{0}",
        imageFacePath = "Touch/icon_chara/icon_chara_m_ch{0:000}";
    public const int Pattern = 1,
        OnePicture = 2;

    public static string Banner(string code) => string.Format(imageBannerPath, code, SaveData.Language);

    public static string Logo(string code) => string.Format(imageLogoPath, code, SaveData.Language);

    public static string Icon(string code) => string.Format(imageIconPath, code);

    public static string Face(int characterId) => string.Format(imageFacePath, characterId);

    /// <summary>What the slots of a page uncover.</summary>
    public static string Page(string code) => string.Format(imagePagePath, code);

    /// <summary>All that the mission's screen shows, but for cards.</summary>
    public static IEnumerable<string> NeededBy(MasterMission.Tab.Mission mission)
    {
        var code = mission.mission_code;
        string?[] paths = mission.Kind() switch
        {
            MissionType.Chain => [Icon(code)],
            MissionType.Daily => [],
            MissionType.Chara => [Face(mission.character_id)],
            MissionType.Panel => [Banner(code), Logo(code), Background(mission), Page(code)],
            _ => [Banner(code), Logo(code), Background(mission)],
        };
        return paths
            .Concat(
                mission
                    .order.SelectMany(order => order.reward_item)
                    .Select(item => ItemDataManager.Get(item.item_id)?.MasterData?.ItemIconPath)
            )
            .OfType<string>();
    }

    /// <summary>The view stays hidden until its picture has come.</summary>
    public static void Show(RawPicture? view, string path)
    {
        BehaviourBase.SetActive(view, false);
        if (view.Exists())
            PictureRequest.Load(path, view);
    }

    public static string? Background(MasterMission.Tab.Mission mission) =>
        mission.background_type is Pattern or OnePicture
            ? string.Format(mission.background_type == Pattern ? imageBgPatternPath : imageBgPath, mission.mission_code)
            : null;
}

/// <summary>Fills the picture on its node with a fixed download.</summary>
public sealed class MissionPicture : UIBase
{
    public string path = "";

    protected override void OnCreate() => PictureRequest.Load(path, Node.Get<RawPicture>());
}
