namespace KITRA.SceneBattle.UI;

using KITRA.SceneBattle.Result;

/// <summary>The ribbon for more stars than ever before on this stage. It counts the map's star total up.</summary>
public sealed class ResultNewRecordUI : UIBase
{
    public required ResultNewRecordUIAnimation newRecordAnim;

    /// <summary>The stars that were earned before, lit from the start.</summary>
    public List<Node> oldStarObjs = [];
    public List<Node> starEffectObjs = [];
    public required Text numStartTotalText;

    int starCount;
    int oldStarCount;
    int oldTotalStarCount;

    public void Init(int _starCount, int _oldStarCount, int _oldTotalStarCount)
    {
        starCount = _starCount;
        oldStarCount = _oldStarCount;
        oldTotalStarCount = _oldTotalStarCount;
        newRecordAnim.StartUpdateEvent = StartTotalCountUpdate;
        foreach (var star in oldStarObjs.Take(oldStarCount))
            SetActive(star, true);
        SetTotalStar(oldTotalStarCount);
        Node.Active = false;
    }

    public bool IsAnimation() => newRecordAnim is { IsPlaying: true };

    public IEnumerator Proc()
    {
        if (starCount <= oldStarCount)
            yield break;
        Node.Active = true;
        yield return Wait.While(IsAnimation);
    }

    // It runs on the result system, so that a skip does not cut the count short.
    void StartTotalCountUpdate() => ResultSystem.StartCoroutineByInstance(TotalCountUpdateProc());

    IEnumerator TotalCountUpdateProc()
    {
        foreach (var star in starEffectObjs.Take(starCount).Skip(oldStarCount))
            SetActive(star, true);
        for (var gained = 1; gained <= starCount - oldStarCount; gained++)
        {
            yield return Wait.Seconds(.1f);
            SetTotalStar(oldTotalStarCount + gained);
            SePlayer.PlaySE(SeId.NumberCount, false);
        }
    }

    void SetTotalStar(int total) => numStartTotalText.Value = $"{total:#,0}";
}

/// <summary>Passes the event of the ribbon's clip on.</summary>
public sealed class ResultNewRecordUIAnimation : BehaviourBase
{
    public required ClipPlayer anim;

    public Action? StartUpdateEvent { private get; set; }
    public bool IsPlaying => anim is { IsPlaying: true };

    void StartTotalCountUpdate() => StartUpdateEvent?.Invoke();
}
