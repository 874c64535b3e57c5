namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.Common.Card;

/// <summary>A team's total in one temper, with an arrow if it has changed since the dialog opened.</summary>
public sealed class CardInfoAttrUIIcon_TeamEditUI : UIBase
{
    public required Picture imageIcon,
        effect;
    public required Text attrText,
        attrNumText;
    public required CountingLabel counter;
    public required Node arrow_Up,
        arrow_Down;
    public Color Color_ParamUp,
        Color_ParamDown;
    Color defaultTextColor;

    /// <summary>The total of each team, by its number, when the dialog opened.</summary>
    readonly Dictionary<int, int> defaultAttrValues = [];

    public int sinTyep { get; private set; }

    public void Init(int sin, bool isStageAttr)
    {
        sinTyep = sin;
        defaultTextColor = attrNumText.Color;
        imageIcon.Sprite = CardMarks.Sin(sin);
        attrText.Value = Tempers.Name(sin);
        effect.Sprite = Tempers.Pill(sin);
        effect.Node.Active = isStageAttr;
    }

    public void CacheDefaultAttrValues(int teamNo, int attrNum) => defaultAttrValues[teamNo] = attrNum;

    public void SetValue(int teamNo, int num)
    {
        var numAtOpening = defaultAttrValues[teamNo];
        counter.Show(num);
        attrNumText.Color =
            num > numAtOpening ? Color_ParamUp
            : num < numAtOpening ? Color_ParamDown
            : defaultTextColor;
        SetActiveArrowIcon(num == numAtOpening ? null : num > numAtOpening);
    }

    /// <summary>Null shows neither arrow.</summary>
    void SetActiveArrowIcon(bool? isUp)
    {
        arrow_Up.Active = isUp == true;
        arrow_Down.Active = isUp == false;
    }
}
