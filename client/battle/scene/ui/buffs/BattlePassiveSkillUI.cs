namespace KITRA.SceneBattle.UI;

using static KITRA.Data.CardDataManager;

/// <summary>One side's bars that slide in from the edge to name a passive skill as it fires.</summary>
public sealed partial class BattlePassiveSkillUI : UIBase
{
    /// <summary>Between two entries, in seconds of the duel's clock.</summary>
    const float waitTime = .03f;

    /// <summary>A cancel is shown after the effect that it answers.</summary>
    const float resistWaitTime = .5f;

    public required BattlePassiveSkillIconUI bar;
    public required ClipPlayer anim;

    /// <summary>Each holds one entry at a time; more wait their turn, so that the dancers stay in view.</summary>
    public List<Node> rows = [];

    Action<BuffSendData>? action;
    Func<float> getTimeFunc = static () => 0;
    Func<bool> getIsTimerMove = static () => false;
    float lastTime = float.MaxValue;
    bool isAside;

    int FreeRow => rows.FindIndex(static row => row.Children.Count == 0);

    public void Init(Action<BuffSendData> action) => this.action = action;

    public void SetTimeFunc(Func<float> func, Func<bool> getIsTimerMove)
    {
        getTimeFunc = func;
        this.getIsTimerMove = getIsTimerMove;
    }

    public void CreateIcon(BuffSendData data)
    {
        if (Node.ActiveInTree)
            this.StartRoutine(CreateIconProc(data));
    }

    IEnumerator CreateIconProc(BuffSendData data)
    {
        yield return Wait.While(static () => ActiveSkillController.instance.isUseSkill);
        if (data.isResist)
            yield return Wait.Seconds(resistWaitTime);
        yield return Wait.Until(() => getIsTimerMove() && getTimeFunc() <= lastTime - waitTime && FreeRow >= 0);
        lastTime = getTimeFunc();
        data.sendNo = FreeRow;
        NewEntry().Init(data, action);
    }

    /// <summary>Presents the side's memory cards. Those whose skill fires at the start are about to show themselves by it.</summary>
    public IEnumerator CreateMemorySet(bool isPlayer)
    {
        foreach (var card in (BattleCards.Team(isPlayer)?.memory ?? []).OfType<MemoryCardData>())
        {
            if (card.master_memoryCard == null || card.passive?.passiveSkill is { trigger_type: (int)PassiveSkillTrigger.start })
                continue;
            yield return Wait.Until(() => FreeRow >= 0);
            NewEntry().InitSetMemory(card, isPlayer);
            yield return Wait.Seconds(waitTime);
        }
    }

    /// <summary>Makes room for the side's speech bubbles. New entries wait until the skill is over.</summary>
    public void GiveWay()
    {
        if (!isAside)
            anim.Play("Yield");
        isAside = true;
    }

    BattlePassiveSkillIconUI NewEntry()
    {
        if (isAside)
            anim.Play("Return");
        isAside = false;
        var entry = Instantiate(bar, rows[FreeRow])!;
        if (Node.Scale.X < 0)
            entry.FaceLeft();
        return entry;
    }
}
