namespace KITRA.Common;

/// <summary>Pictures that were wanted while the server was away. They are asked for again until they come or nobody wants them.</summary>
public sealed class MissedPictures : BehaviourSingleton<MissedPictures>
{
    const float SecondsBetween = 5;

    readonly List<(PictureRequest Request, Action Ask)> missed = [];
    float waited;

    public static void Add(PictureRequest request, Action ask) => Instance.missed.Add((request, ask));

    protected override void OnFrame()
    {
        if (missed.Count == 0 || (waited += Clock.UnscaledDelta) < SecondsBetween)
            return;
        waited = 0;
        var due = missed.ToArray();
        missed.Clear();
        foreach (var (request, ask) in due)
            if (request.IsCurrent)
                ask();
    }
}
