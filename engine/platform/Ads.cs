namespace Engine;

/// <summary>Rewarded advertisements, one at a time. Every load and show answers exactly once.</summary>
public interface IAds
{
    string UserId { get; set; }
    void Start(Action ready);

    /// <summary>Answers with an error text, empty if an advertisement is there.</summary>
    void Load(string unit, Action<string> done);
    bool IsReady(string unit);

    /// <summary>The reward, if it is earned, comes before the hiding.</summary>
    void Show(string unit, Action rewarded, Action hidden);
}

/// <summary>A short break on a panel takes the advertisement's place; who leaves early gets no reward.</summary>
sealed class PanelAds : IAds
{
    const double Seconds = 3;

    readonly HashSet<string> loaded = [];

    public string UserId { get; set; } = "";

    public void Start(Action ready) => Background.Post(ready);

    public void Load(string unit, Action<string> done) =>
        Background.Post(() =>
        {
            loaded.Add(unit);
            done("");
        });

    public bool IsReady(string unit) => loaded.Contains(unit);

    public void Show(string unit, Action rewarded, Action hidden)
    {
        loaded.Remove(unit);
        SystemPanel
            .Show(
                "A short break",
                "No advertisements in this theatre. Your reward comes in a moment.",
                ["Leave without reward"],
                isLastLit: false,
                answer =>
                {
                    if (answer == SystemPanel.TimeOver)
                        rewarded();
                    hidden();
                }
            )
            .SecondsLeft = Seconds;
    }
}
