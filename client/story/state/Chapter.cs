namespace KITRA.Adv.Data;

/// <summary>What the rows of one play have said, for the rows that come after them.</summary>
public sealed class Chapter
{
    public Parameter parameter = new();
    public Character character = new();
    public Sns sns = new();

    /// <summary>The background that the script last set.</summary>
    public string currentBgId = "";
}
