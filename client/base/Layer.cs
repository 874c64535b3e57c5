namespace VemraUtil;

/// <summary>Drawing layers of the scenes.</summary>
public enum Layer
{
    Default = 0,
    TransparentFX = 1,
    Ignore_Raycast = 2,
    Water = 4,
    UI = 5,
    PostProcessing = 8,
    ZuderIrirHeader = 9,
    EmotePlayer = 12,
    Collider = 13,
    ItemEffect = 14,
    UseItem = 15,
    Fade = 16,
    MessageBox = 17,
    AdvBg = 19,
    AdvCharacter = 20,
    Modal = 21,
    ComaLine = 22,
    AppMenu = 24,
    ShareCamera = 25,
}
