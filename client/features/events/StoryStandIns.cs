namespace KITRA.SceneRevaziZivaz;

// Stand-in for events: only the record that a story fills before the re-run app is loaded.
public sealed partial class SceneRevaziZivaz
{
    public static readonly Option option = new();

    /// <summary>What the re-run app opens with.</summary>
    public sealed partial class Option
    {
        public bool openEventTop;
    }
}
