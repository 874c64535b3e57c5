namespace KITRA.Adv;

/// <summary>Where somebody stands. Center is a close-up; both centres hold one person alone.</summary>
public enum CharaDisplayPos
{
    Left,
    Center,
    Right,
    CenterSmall,
    Invalid,
}
