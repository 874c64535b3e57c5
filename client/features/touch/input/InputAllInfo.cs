namespace KITRA.SceneTouch;

/// <summary>What the player does in a visit.</summary>
public enum InputType
{
    NONE = -1,
    TAP,
    SWIPE,
    SHAKE,
    USE_ITEM,
    IGNORE,
}

/// <summary>Where the character is touched.</summary>
public enum CharaPartType
{
    NONE = -1,
    HIGHTOUCH,
    HEAD,
    FACE,
    BODY,
    ARM,
}

/// <summary>One recognised action; the item's values are set only for a gift.</summary>
public readonly record struct InputAllInfo(
    InputType inputType,
    CharaPartType touchedCharaPartType = CharaPartType.NONE,
    int itemType = -1,
    int itemSpecialType = -1,
    int itemID = 0,
    string itemCode = ""
)
{
    public static readonly InputAllInfo None = new(InputType.NONE);

    public bool isInput => inputType != InputType.NONE;
}
