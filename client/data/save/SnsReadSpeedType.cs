namespace KITRA.Adv;

/// <summary>How soon a member of a chat reads new bubbles; Nothing means never.</summary>
public enum SnsReadSpeedType
{
    Normal,
    Slow,
    Fast,
    Nothing,
}
