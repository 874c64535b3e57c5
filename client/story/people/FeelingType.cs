namespace KITRA.Adv;

/// <summary>The emotion marks.</summary>
public enum FeelingType
{
    None,
    Romance,
    Surprise,
    Andry,
    Sad,
    Happy,
    Fun,
    Gloomy,
    Max,
}
