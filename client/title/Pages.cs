namespace KITRA.SceneTitle;

using Engine;
using KITRA.Data;
using KITRA.Network;

/// <summary>Pages that the server names.</summary>
static class Pages
{
    public static void Open(ServerSettingType page)
    {
        if (ServerSettingManager.GetTextValue(page) is { Length: > 0 } address) Browser.Open(address);
    }
}
