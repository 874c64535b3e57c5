namespace KITRA.Adv.Commands;

/// <summary>An answer's row as the choice flow sees it.</summary>
public interface ISelect
{
    int CommandId { get; }

    /// <summary>Names the answer's branch.</summary>
    string Label { get; }

    /// <summary>In all languages.</summary>
    string Text { get; }
    string GeneralImageId { get; }

    /// <summary>The code of the server's record of this answer.</summary>
    string CheckPoint { get; }
}
