namespace KITRA.SceneTitle;

using KITRA.Modal;

/// <summary>Pages that the server names, shown inside the game.</summary>
static class Pages
{
    public static void Open(ServerSettingType page)
    {
        if (ServerSettingManager.GetTextValue(page) is { Length: > 0 } address)
            ModalManager.OpenWebView(address);
    }
}
