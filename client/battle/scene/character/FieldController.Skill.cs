namespace KITRA.SceneBattle.Character;

using KITRA.App;

public sealed partial class FieldController
{
    /// <summary>Lines of skills, the last one heard at the end.</summary>
    readonly List<string> calledOut = [];
    int playingSkills;

    public bool IsPlayingSkill => playingSkills > 0;

    /// <summary>The skill is registered with the rules before this returns.</summary>
    public void PlaySkill(int charaPos, Action? finishedEvt)
    {
        if (!BattleSystem.IsBattleFinish)
            this.StartRoutine(_PlaySkill(charaPos, finishedEvt));
    }

    /// <summary>The dancer steps forward and speaks, waits for the exchange to end, and steps back.</summary>
    IEnumerator _PlaySkill(int charaPos, Action? finishedEvt)
    {
        var skills = ActiveSkillController.instance;
        var chara = this[charaPos];
        var card = BattleCards.At(isPlayer, charaPos)!;
        playingSkills++;
        if (!skills.isUseSkill)
            Stop();

        var wordType = skills.GetActiveSkillWordType(charaPos, isPlayer, out var isCounter);
        var lines = card.activeText.FindAll(row => row.text_type == (int)wordType);
        var line = NextOf([.. lines.Select(row => row.text)]);
        var voiceNo = Math.Max(0, lines.FindIndex(row => row.text == line));
        skills.SetSkillVoice(charaPos, wordType, voiceNo, isPlayer);
        skills.UseActiveSkill(charaPos, isPlayer);
        yield return UntilCalled(chara.PlaySkillIn);

        var iconId = BattleCards.CharaId(isPlayer, card);
        if (isCounter)
            battleUi.CounterSkillWordIn(isPlayer, line, iconId);
        else
            battleUi.ActiveSkillWordIn(isPlayer, line, iconId);
        if (isPlayer)
            battleUi.CyalumeSkillIn(charaPos);
        skills.EndPreAnim();
        yield return Wait.While(() => skills.canSkill);
        yield return battleUi.SkillWordOut();
        yield return Wait.While(() => skills.isUseSkill);
        yield return UntilCalled(chara.PlaySkillOut);

        var tutorial = BattleTutorialController.instance;
        yield return tutorial.SkillEndStepProc();
        yield return Wait.While(() => tutorial.isPlaySkillEndStep);
        finishedEvt?.Invoke();
        playingSkills--;
    }

    /// <summary>The line that has not been heard for the longest time: rivals share theirs.</summary>
    string NextOf(string[] lines)
    {
        if (lines.Length == 0)
            return "";
        var start = Luck.Range(0, lines.Length);
        var line = lines[start..].Concat(lines[..start]).MinBy(calledOut.IndexOf)!;
        calledOut.Remove(line);
        calledOut.Add(line);
        return line;
    }

    static Wait UntilCalled(Action<Action> start)
    {
        var isCalled = false;
        start(() => isCalled = true);
        return Wait.Until(() => isCalled);
    }
}
