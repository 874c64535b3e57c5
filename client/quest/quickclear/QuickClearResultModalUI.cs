namespace KITRA.SceneQuest.UI;

using KITRA.Network.Response;
using KITRA.Tutorial;

/// <summary>The takings of a quick clear: a row for each win, opened one by one. A tap or the back key opens all at once.</summary>
public sealed class QuickClearResultModalUI : QuestDialog
{
    const float AutoScrollTime = .2f,
        AutoScrollSkipTime = .16f;
    const int RowsInView = 3,
        RewardsInView = 5,
        RewardWidth = 106;

    public required Button backGroundButton,
        okButton;
    public required Node frame;
    public required ScrollView scroll;
    public required QuickClearResultInfoUI rowOrigin;
    readonly List<QuickClearResultInfoUI> quickClearResultInfoUIs = [];
    Routine? coResultProc;

    bool IsOpening => coResultProc is { IsRunning: true };

    public void Initialize(BattleResult.List[] results, EventDataManager.EventData? eventData)
    {
        var isHantBoost = DropBoosts.IsHantBoost(eventData);
        foreach (var result in results)
        {
            var row = Instantiate(rowOrigin, scroll.Content)!;
            SetActive(row, true);
            quickClearResultInfoUIs.Add(row);
            row.Initialize(quickClearResultInfoUIs.Count, result, isHantBoost ? eventData!.HantItemId : 0);
        }
        // No reward may lie out of view. Eight, the most that a duel gives, still fit the screen.
        frame.Width += (results.Select(result => result.reward.Length).Append(RewardsInView).Max() - RewardsInView) * RewardWidth;
        if (results.Length < RowsInView)
            scroll.Node.Height = scroll.Content!.Height;
        CloseBy(okButton, backGroundButton);
        SetOpen(false);
        coResultProc = StartRoutine(PlayOpen());
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (IsOpening && Input.IsPressed())
            SkipAction();
    }

    protected override bool CanGoBack => IsOpening || base.CanGoBack;

    protected override void OnBack()
    {
        if (IsOpening)
            SkipAction();
        else
            CloseQuickClearResultModal();
    }

    void CloseQuickClearResultModal()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        if (PrepareTutorials.IsSkipLesson)
            TutorialManager.RemoveAll();
        Close();
    }

    /// <summary>During the lesson on skipping, only the way on takes a tap.</summary>
    void Tutorial27_3_1() => Lesson.PointAt(okButton.Node, ArrowDir.BottomLeft);

    IEnumerator PlayOpen()
    {
        yield return Wait.Seconds(AutoScrollTime);
        for (var i = 0; i < quickClearResultInfoUIs.Count; i++)
        {
            if (i >= RowsInView)
                yield return ScrollTo(1 - (i + 1f - RowsInView) / (quickClearResultInfoUIs.Count - RowsInView), AutoScrollTime);
            yield return quickClearResultInfoUIs[i].PlayOpen();
        }
        SetOpen(true);
    }

    void SkipAction()
    {
        coResultProc!.Stop();
        quickClearResultInfoUIs.ForEach(row => row.Skip());
        ScrollTo(0, AutoScrollSkipTime).OnFinished(() => SetOpen(true));
    }

    /// <summary>1 is the top, 0 the end.</summary>
    Tween ScrollTo(float position, float seconds)
    {
        var from = scroll.VerticalPosition;
        return Tween.Run(scroll.Node, share => scroll.VerticalPosition = float.Lerp(from, position, share), seconds);
    }

    void SetOpen(bool isOpen)
    {
        okButton.Node.Active = isOpen;
        SetActiveBlockTap(!isOpen);
        SetAllInteractableRewardItem(isOpen);
        SetActiveScrollBar(isOpen);
        if (isOpen && PrepareTutorials.IsSkipLesson)
            Tutorial27_3_1();
    }

    void SetAllInteractableRewardItem(bool active) =>
        quickClearResultInfoUIs.ForEach(row => row.SetAllInteractableRewardItem(active));

    /// <summary>The bar would give away rows that have not opened yet.</summary>
    void SetActiveScrollBar(bool barActive) => SetActive(scroll.VerticalBar!.Handle, barActive);
}
