namespace KITRA.Adv;

/// <summary>How a parameter is compared; None asks whether it differs from 0.</summary>
public enum IfCondition
{
    None,
    Equal,
    Greater,
    Less,
    GEQ,
    LEQ,
}
