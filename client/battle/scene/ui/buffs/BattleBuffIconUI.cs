namespace KITRA.SceneBattle.UI;

using IconData = PassiveSkillController.SkillBuffIconData;

/// <summary>One effect: its picture, how often it is stacked, grey while it waits for its turn.</summary>
public sealed class BattleBuffIconUI : UIBase
{
    static readonly Color reserved = new(162 / 255f, 162 / 255f, 162 / 255f);

    public required Picture buffImage;
    public required ClipPlayer buffAnim;
    public required ClipPlayer overlap;
    public required Text overlapText;
    public required Node reservationMark;

    IconData buffIconData = null!;

    /// <summary>The effect was cancelled, and that has been shown.</summary>
    public bool isResistAnimEnd { get; private set; }

    /// <summary>Some effects share one picture, which moves the numbers after them up.</summary>
    public static int PictureNumber(int category, int number) =>
        (category, number) switch
        {
            (PassiveIcon.Buff, 8) or (PassiveIcon.Debuff, >= 10) => number - 1,
            _ => number,
        };

    public IconData GetIconData() => buffIconData;

    public bool CheckData(IconData other) =>
        (buffIconData.categoryNo, buffIconData.skillNo, buffIconData.isPlayer, buffIconData.target)
        == (other.categoryNo, other.skillNo, other.isPlayer, other.target);

    public void CreateBuff(IconData data, Func<int> getTurnFunc)
    {
        buffIconData = data;
        var picture = BattleCards.BuffIcon(data.categoryNo, PictureNumber(data.categoryNo, data.skillNo));
        buffImage.Sprite = picture ?? BattleCards.SkillIcon(data.categoryNo, data.skillNo);
        buffAnim.Play("Buff_On");
        ShowCount(data.overlapNum);
        this.StartRoutine(WaitForTurn(getTurnFunc));
    }

    public void Overlap(int count)
    {
        if (count < 2 || count == buffIconData.overlapNum)
            return;
        ShowCount(count);
        overlap.Stop();
        overlap.Play("Pop");
    }

    public void OverlapDown(int count) => ShowCount(count);

    public void SetResist(IconData data)
    {
        if (buffIconData.isResist)
            return;
        buffIconData = data;
        this.StartRoutine(Resist());
    }

    public void Leave()
    {
        if (isResistAnimEnd)
            Remove();
        else
            buffAnim.Play("Buff_Off");
    }

    /// <summary>Called by the clip once the icon is gone.</summary>
    public void Remove() => Node.Destroy();

    /// <summary>Called each frame: the icon grows while its protection softens a blow.</summary>
    public void Protection(bool isUse)
    {
        var goal = isUse ? 3f : 1;
        var scale = float.Lerp(Node.Scale.X, goal, Math.Min(1, Clock.Delta * 14));
        Node.Scale = new(Math.Abs(goal - scale) < .01f ? goal : scale);
    }

    void ShowCount(int count)
    {
        buffIconData.overlapNum = count;
        overlapText.Value = count.ToString();
        overlap.Node.Active = count > 1;
    }

    IEnumerator WaitForTurn(Func<int> getTurnFunc)
    {
        buffImage.Color = reserved;
        reservationMark.Active = true;
        yield return Wait.While(() => getTurnFunc() < buffIconData.startTurn);
        buffImage.Color = Color.White;
        reservationMark.Active = false;
    }

    /// <summary>The icon breaks when the cancelling skill's light reaches it.</summary>
    IEnumerator Resist()
    {
        yield return Wait.While(static () => ActiveSkillController.instance.isNotBuffIcon);
        yield return buffAnim;
        var flight = buffIconData.iconNo;
        yield return Wait.Until(() => flight == 0 || PassiveSkillController.instance.canViewIconNo.Contains(flight));
        yield return buffAnim.Play("Buff_Resist");
        isResistAnimEnd = true;
    }
}
