namespace KITRA.SceneQuest.UI.TeamEdit;

using Engine;
using KITRA.Common.Card;

/// <summary>A team's total in one temper, with an arrow if it has changed since the dialog opened.</summary>
public sealed class CardInfoAttrUIIcon_TeamEditUI : UIBase
{
    public Picture? imageIcon,
        effect;
    public Text? attrText,
        attrNumText;
    public CountingLabel? counter;
    public Node? arrow_Up,
        arrow_Down;
    public Color Color_ParamUp,
        Color_ParamDown;
    Color defaultTextColor;

    public int sinTyep { get; private set; }

    public void Init(int sin, bool isStageAttr)
    {
        sinTyep = sin;
        defaultTextColor = attrNumText!.Color;
        SetSprite(imageIcon, CardMarks.Sin(sin));
        SetText(attrText, Tempers.Name(sin));
        SetSprite(effect, Tempers.Pill(sin));
        SetActive(effect, isStageAttr);
    }

    public void SetValue(int num, int numAtOpening)
    {
        counter!.Show(num);
        SetColor(
            attrNumText,
            num > numAtOpening ? Color_ParamUp
                : num < numAtOpening ? Color_ParamDown
                : defaultTextColor
        );
        SetActive(arrow_Up, num > numAtOpening);
        SetActive(arrow_Down, num < numAtOpening);
    }
}
