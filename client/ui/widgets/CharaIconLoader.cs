namespace KITRA.Relation;

using KITRA.Common;
using VemraUtil;

/// <summary>Puts characters' icons into views, which stay hidden until the picture is there.</summary>
public sealed class CharaIconLoader : BehaviourSingleton<CharaIconLoader>
{
    public enum IconType
    {
        RelationInfo,
        RelationLevel,
        Little,
    }

    public static bool IsLoading { get; private set; }

    public static void LoadRelationInfoIcon(RawPicture? image, int chara_id, Action? loaded_action) =>
        Start(image, chara_id, IconType.RelationInfo, loaded_action);

    public static void LoadRelationLevelIcon(RawPicture? image, int chara_id, Action? loaded_action) =>
        Start(image, chara_id, IconType.RelationLevel, loaded_action);

    public static void LoadLittleIcon(RawPicture? image, int chara_id, Action? loaded_action) =>
        Start(image, chara_id, IconType.Little, loaded_action);

    static void Start(RawPicture? image, int id, IconType type, Action? loaded) =>
        StartCoroutineByInstance(Load(image, id, type, loaded));

    static string PathOf(int id, IconType type) =>
        type switch
        {
            IconType.RelationInfo => $"Touch/icon_chara/icon_chara_m_ch{id:000}",
            IconType.RelationLevel => $"Touch/icon_chara/icon_chara_m2_ch{id:000}",
            IconType.Little => $"LittleCharaIcon/icon_chara_little_ch{id:000}",
            _ => "",
        };

    static IEnumerator Load(RawPicture? image, int id, IconType type, Action? loaded)
    {
        IsLoading = true;
        SetActive(image, false);
        var request = PictureRequest.Begin(image);
        var isDone = false;
        GeneralImageManager.Load(
            PathOf(id, type),
            texture =>
            {
                request.Show(texture);
                isDone = true;
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            LoadTagGenerator.TagNameHome,
            true,
            null
        );
        yield return Wait.Until(() => isDone);
        loaded?.Invoke();
        IsLoading = false;
    }
}
