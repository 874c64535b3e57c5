namespace KITRA.Network;

/// <summary>How the player answers a suggestion in the touch scene.</summary>
public enum SuggestionInputType
{
    Tap,
    Swipe,
    Shake,
    UseItem,
    Ignore,
}

/// <summary>The body part a suggestion is about.</summary>
public enum SuggestionPartsType
{
    WhereEver,
    Head,
    Face,
    Body,
    Arm,
}

/// <summary>Grade of the player's answer to a suggestion.</summary>
public enum SuggestionGradeType
{
    Normal = 1,
    Good,
    VeryGood,
    Bad,
}

/// <summary>Where a suggestion is used.</summary>
public enum SuggestionSceneType
{
    Battle = 1,
    Home,
    Tutorial,
}
