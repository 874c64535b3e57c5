namespace KITRA.SceneRevaziZivaz;

// Stand-in for events: the re-run that a how-to-get row points at; nobody reads it yet.
public sealed partial class SceneRevaziZivaz
{
    public sealed partial class Option
    {
        public int selectEventId;
    }
}
