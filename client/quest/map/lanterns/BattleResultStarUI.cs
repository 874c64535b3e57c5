namespace KITRA.SceneQuest.UI;

/// <summary>One of a duel's three stars, won or not.</summary>
public sealed class BattleResultStarUI : UIBase
{
    public required ClipPlayer anim;
    public required Node onObj;
    public required Node offObj;

    public void SetStarOnOffChange(bool active)
    {
        onObj.Active = active;
        offObj.Active = !active;
    }

    public IEnumerator SetStarOnOffChange(bool active, bool isPlayOpenAnim)
    {
        SetStarOnOffChange(active);
        if (isPlayOpenAnim && anim.Exists())
            yield return anim.Play("Star_On_S");
    }
}
