namespace KITRA.Adv;

using System.Globalization;

/// <summary>Applies "+n", "-n" or "n" to a value.</summary>
public static class Calc
{
    public enum CalcType
    {
        Set,
        Add,
        Sub,
    }

    public static int Execute(int current, string text)
    {
        var type =
            text.StartsWith('+') ? CalcType.Add
            : text.StartsWith('-') ? CalcType.Sub
            : CalcType.Set;
        var number = int.TryParse(type == CalcType.Set ? text : text[1..], CultureInfo.InvariantCulture, out var parsed)
            ? parsed
            : 0;
        return type switch
        {
            CalcType.Add => current + number,
            CalcType.Sub => current - number,
            _ => number,
        };
    }
}
