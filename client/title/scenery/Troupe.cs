namespace KITRA.SceneTitle;

/// <summary>Those who wait on the quay: they come one after another, keep time with the music, and now and then somebody cannot resist a few steps.</summary>
public sealed class Troupe : Component
{
    /// <summary>Beats a minute of the music.</summary>
    public float tempo = 72;

    /// <summary>Beats from one solo to the next, and how long it lasts.</summary>
    public int pause = 12,
        solo = 8;
    static readonly string[] steps = ["dance011_1", "dance011_2", "critical1", "win"];

    protected override IEnumerator? OnFirstFrame() => Rehearse();

    IEnumerator Rehearse()
    {
        var figures = Node.GetAll<DancingFigure>();
        var beat = 60 / tempo;
        foreach (var figure in figures)
            yield return Enter(figure);
        for (var turn = 0; ; turn++)
        {
            yield return Wait.Seconds(beat * pause);
            // Three places on: so nobody's neighbour comes next.
            if (figures.Count == 0 || figures[turn * 3 % figures.Count].Dancer is not { } dancer)
                continue;
            dancer.Dance(steps, 2);
            yield return Wait.Seconds(beat * solo);
            dancer.Go("wait", beat);
        }
    }

    /// <summary>Each is called like its node. Read on a worker, so that the harbour is there first.</summary>
    IEnumerator Enter(DancingFigure figure)
    {
        var load = Background.Run(() =>
        {
            var model = DancerModel.Load("dancers/" + figure.Node.Name);
            model?.LoadPicture();
            return model;
        });
        yield return load;
        figure.Load(load.Result);
        if (figure.Dancer is { } dancer)
        {
            dancer.Tempo = tempo;
            dancer.Groove = .3f;
        }
        figure.Alpha = 0;
        Tween.Fade(figure.Node, 1, .3f);
    }
}
