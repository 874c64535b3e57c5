namespace KITRA.App;

/// <summary>The drawing layers by the names that templates use.</summary>
public static class LayerNames
{
    static readonly (int, string)[] all =
    [
        (0, "Default"), (1, "TransparentFX"), (2, "Ignore_Raycast"), (4, "Water"), (5, "UI"), (8, "PostProcessing"), (9, "ZuderIrirHeader"),
        (12, "EmotePlayer"), (13, "Collider"), (14, "ItemEffect"), (15, "UseItem"), (16, "Fade"), (17, "MessageBox"), (19, "AdvBg"),
        (20, "AdvCharacter"), (21, "Modal"), (22, "ComaLine"), (24, "AppMenu"), (25, "ShareCamera"),
    ];

    public static void Register()
    {
        foreach (var (layer, name) in all) Engine.Layers.Register(layer, name);
    }
}
