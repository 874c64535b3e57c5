// Stand-in for home: what the shared dialogs call; it makes no icon and knows no picture.

namespace KITRA.SceneHome.UI
{
    using KITRA.Network;

    public static partial class AppIconCreator
    {
        public enum IconType
        {
            ICON_SIZE_S,
            ICON_SIZE_L,
        }

        public enum TexType
        {
            TEX_SHOP,
            TEX_GACHA,
            TEX_QUEST,
            TEX_TODO,
            TEX_EVENT,
        }

        public static string GetTexPath(TexType type, string? code) => "";

        public static string CreateEventIconTexPath(int event_id) => "";

        public static MenuIconBase? CreateAppIcon(
            Engine.Node? parent,
            IconType icon_type,
            HomeIcon app_type,
            TexType tex_type,
            int event_id,
            bool fromAnniversary
        ) => null;
    }

    public class MenuIconBase : UIBase
    {
        public bool EnableLongPress { get; set; }
        public Action? goSceneAct { get; set; }
    }

    public sealed class EventMenuUI : MenuIconBase
    {
        public Action? eventTopCloseAct { get; set; }
    }
}
