namespace KITRA.SceneBattle.UI;

using Grade = BattleSystem.ScoreGrade;

/// <summary>The grade and score of one turn, popping up over a side.</summary>
public sealed class BattleScoreUI : UIBase
{
    public required ClipPlayer anim;
    public required Picture gradeMark;
    public required Text playerScoreTxt;
    public required Text enemyScoreTxt;

    public void Initialize(int value, Grade grade, bool isPlayer)
    {
        SetText(isPlayer ? playerScoreTxt : enemyScoreTxt, value.ToString("#,0"));
        var hasMark = grade is >= Grade.MISS and <= Grade.EXCELLENT;
        gradeMark.Node.Active = hasMark;
        if (hasMark)
            gradeMark.Sprite = Assets.Sprite("battle/grade-" + grade.ToString().ToLowerInvariant());
    }

    public IEnumerator PlayerScoreIn() => PlayAndDestroy("Score_Get_Player");

    public IEnumerator EnemyScoreIn() => PlayAndDestroy("Score_Get_Enemy");

    IEnumerator PlayAndDestroy(string clip)
    {
        yield return anim.Play(clip);
        Node.Destroy();
    }
}
