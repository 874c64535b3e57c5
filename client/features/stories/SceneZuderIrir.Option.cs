namespace KITRA.SceneZuderIrir;

public sealed partial class SceneZuderIrir
{
    /// <summary>The video that the app opens first; 0 for none.</summary>
    public static int InitMovieId { get; set; }
}
