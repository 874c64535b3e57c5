namespace KITRA.Adv;

/// <summary>The colours of auras.</summary>
public enum CharaAuraType
{
    Black,
    Purple,
}
