namespace KITRA.SceneQuest.UI;

/// <summary>The counter of a duel's tries, with a plus that sells more.</summary>
public sealed class SecretMapChallengeUI : UIBase
{
    public required Text challengeNumText;
    public required Button plusButton;
    Action? battleCountResetEvent;
    int partID,
        shown;

    public int MaxChallengeNum { get; private set; }
    public int TriesLeft => DailyTries.Left(partID);

    public void Initialize(int partID, int maxChallengeNum, Action battleCountResetEvent)
    {
        this.partID = partID;
        this.battleCountResetEvent = battleCountResetEvent;
        MaxChallengeNum = maxChallengeNum;
        RecovertHaveChallengeNum();
        SetButtonListener(plusButton, OnPlusButton);
    }

    /// <summary>A new day gives its tries to a dialog that was left open, too.</summary>
    protected override void OnFrame()
    {
        if (TriesLeft <= shown)
            return;
        RecovertHaveChallengeNum();
        battleCountResetEvent?.Invoke();
    }

    /// <summary>Reads the tries again.</summary>
    public void RecovertHaveChallengeNum() => SetChallengeNumText(TriesLeft);

    /// <summary>onFinish runs when the dialog has closed, whether or not anything was bought.</summary>
    public void CreateResetBattleCountModal(Action? onFinish) =>
        ResetBattleCountModalSetting.Initialize(
            partID,
            MaxChallengeNum,
            RecovertHaveChallengeNum + battleCountResetEvent,
            onFinish
        );

    void SetChallengeNumText(int triesLeft)
    {
        shown = triesLeft;
        challengeNumText.Value = $"{triesLeft:#,0}<size=18><color=mist>/{MaxChallengeNum:#,0}</color></size>";
    }

    void OnPlusButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        CreateResetBattleCountModal(null);
    }
}
