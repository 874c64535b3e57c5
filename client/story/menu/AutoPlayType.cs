namespace KITRA.Adv;

/// <summary>Whether pages turn by themselves.</summary>
public enum AutoPlayType
{
    Off,
    Normal,
    Fast,
}
