namespace KITRA.Adv;

/// <summary>The sizes of item windows.</summary>
public enum WindowStillSize
{
    Small,
    Big,
}

/// <summary>Whether an item window lies in front of the people or behind them.</summary>
public enum WindowStillDepth
{
    Front,
    Back,
}

/// <summary>Where an item window stands.</summary>
public enum WindowStillPos
{
    Center,
    Left,
    Right,
    Invalid,
}
