namespace KITRA.Option;

/// <summary>A part of the settings that the player can change and has yet to save.</summary>
public interface ISettings
{
    /// <summary>Something differs from what is saved.</summary>
    bool IsChanged { get; }

    /// <summary>Runs after each change.</summary>
    Action? DidChange { set; }

    /// <summary>Puts the changes into the player's settings, which the caller then writes to the disk.</summary>
    void Keep();

    /// <summary>Goes back to what is saved.</summary>
    void Revert();
}
