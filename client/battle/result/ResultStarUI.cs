namespace KITRA.SceneBattle.UI;

/// <summary>The stars earned; each plays its landing when it is shown.</summary>
public sealed class ResultStarUI : UIBase
{
    public List<Node> starObjs = [];

    /// <summary>Seconds between two stars.</summary>
    public float waitTime = .15f;

    int missionCnt;

    public void Init(int count) => missionCnt = count;

    public IEnumerator Proc()
    {
        foreach (var star in starObjs.Take(missionCnt))
        {
            SetActive(star, true);
            SePlayer.PlaySE(SeId.BattleResultStar, false);
            yield return Wait.Seconds(waitTime);
        }
    }

    public void Skip()
    {
        foreach (var star in starObjs.Take(missionCnt))
            SetActive(star, true);
    }
}
