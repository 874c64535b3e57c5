namespace KITRA.SceneWeekQuest.QuestSelect;

using Location = KITRA.Network.Response.WeekQuestMap.Week.Location;

/// <summary>The pin of one place, with its name and the stars of its difficulty.</summary>
public sealed class QuestPlaceObj : UIBase
{
    public string locationCode = "";
    public required Button button;
    public required Picture imagePin;
    public required Text textPoint;
    public List<Node> goStars = [];
    public required ClipPlayer animUnlock,
        animButtonSet;

    bool isHardest,
        isUnlocked;
    Routine? dropping;

    public Action<Location>? OnSelect { get; set; }

    /// <summary>Null on a day when the place asks for nothing.</summary>
    public Location? Location { get; private set; }

    public static string NameOf(Location? location) =>
        location == null ? "" : ResponseCache.MetaGetData?.GetLocation(location.location_code)?.title ?? "";

    protected override void OnCreate() => SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            OnSelect?.Invoke(Location!);
        });

    /// <summary>The hardest open place has the lit pin; each drops in after its delay.</summary>
    public void Init(Location? location, bool bUnlock, bool isHardestOpen, float delay)
    {
        Location = location;
        isHardest = isHardestOpen;
        dropping?.Stop();
        button.Node.Active = false;
        if (location == null)
            return;
        button.Node.Name = $"Difficulty{location.difficulty_type}";
        textPoint.Value = NameOf(location);
        SetStar(location.difficulty_type);
        dropping = StartRoutine(Drop(bUnlock, delay));
    }

    public IEnumerator PlayUnlock()
    {
        yield return Wait.While(() => dropping is { IsRunning: true });
        yield return animUnlock.Play("Shake");
        SePlayer.PlaySE(SeId.WeekQuest_SpellComplete, false);
        SetQuestActive(true);
        yield return animUnlock.Play("Burst");
    }

    /// <summary>An open pin bobs from the start of its clip; a locked one rests.</summary>
    public void ResetUnlockAnimation()
    {
        animButtonSet.Stop();
        if (isUnlocked && button.Node.ActiveInTree)
            animButtonSet.Play("Redido_MapPin_Wait");
    }

    IEnumerator Drop(bool bUnlock, float delay)
    {
        yield return Wait.Seconds(delay);
        button.Node.Active = true;
        SetQuestActive(bUnlock);
        yield return animUnlock.Play("Drop");
    }

    void SetStar(int num)
    {
        foreach (var (index, star) in goStars.Index())
            SetActive(star, index < num);
    }

    void SetQuestActive(bool bUnlock)
    {
        imagePin.Sprite = Assets.Sprite(
            !bUnlock ? "weekquest/pin-locked"
            : isHardest ? "weekquest/pin-lit"
            : "weekquest/pin"
        );
        textPoint.Alpha = bUnlock ? 1 : .7f;
        isUnlocked = bUnlock;
        ResetUnlockAnimation();
    }
}
