namespace KITRA.SceneQuest.UI;

using System.Collections;
using Engine;

/// <summary>One of a duel's three stars, won or not.</summary>
public sealed class BattleResultStarUI : UIBase
{
    public ClipPlayer? anim;
    public Node? onObj;
    public Node? offObj;

    public void SetStarOnOffChange(bool active)
    {
        SetActive(onObj, active);
        SetActive(offObj, !active);
    }

    public IEnumerator SetStarOnOffChange(bool active, bool isPlayOpenAnim)
    {
        SetStarOnOffChange(active);
        if (isPlayOpenAnim && anim.Exists())
            yield return anim.Play("Star_On_S");
    }
}
