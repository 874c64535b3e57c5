namespace KITRA.SceneTouch.Character;

using KITRA.Network.Response;
using KITRA.SceneTouch.ReAction;

/// <summary>How the character takes an action, from best to worst.</summary>
public enum ReactionResult
{
    NONE = -1,
    VERYGOOD,
    GOOD,
    NORMAL,
    BAD,
    VERYBAD,
}

/// <summary>The bond points of each result.</summary>
public enum RelationValue
{
    VERY_GOOD = 40,
    GOOD = 20,
    NORMAL = 10,
    BAD = -10,
    VERY_BAD = -20,
}

/// <summary>How much the character likes an item.</summary>
public enum ItemPreference
{
    LOVE,
    LIKE,
    NORMAL,
    DISLIKE,
}

/// <summary>The bond before the visit: its level, the points within that level, and all points.</summary>
public readonly record struct RelationAllInfo(int relationLevel, float relationGaugeValue, int needRelationValue);

/// <summary>What the character gives back: an item, unless there is a card.</summary>
public sealed record ReturnPresentActionInfo(int returnPresentID, int itemCount, CardResult? card, WordsAndMotions speech);
