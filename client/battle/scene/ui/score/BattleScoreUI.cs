namespace KITRA.SceneBattle.UI;

using System.Collections;
using Engine;
using Grade = BattleSystem.ScoreGrade;

/// <summary>The grade and score of one turn, popping up over a side.</summary>
public sealed class BattleScoreUI : UIBase
{
    public ClipPlayer anim = null!;
    public Picture? gradeMark;
    public Text? playerScoreTxt;
    public Text? enemyScoreTxt;

    bool isPlayer;

    public void Initialize(int value, Grade grade, bool isPlayer)
    {
        this.isPlayer = isPlayer;
        SetText(isPlayer ? playerScoreTxt : enemyScoreTxt, value.ToString());
        var hasMark = grade is >= Grade.MISS and <= Grade.EXCELLENT;
        SetActive(gradeMark, hasMark);
        if (hasMark)
            SetSprite(gradeMark, Assets.Sprite("battle/grade-" + grade.ToString().ToLowerInvariant()));
    }

    /// <summary>Plays it and destroys it.</summary>
    public IEnumerator ScoreIn()
    {
        yield return anim.Play(isPlayer ? "Score_Get_Player" : "Score_Get_Enemy");
        Node.Destroy();
    }
}
