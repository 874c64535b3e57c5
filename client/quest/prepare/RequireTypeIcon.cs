namespace KITRA.SceneQuest.UI;

using Engine;
using KITRA.Common.Card;

/// <summary>A temper that the stage favours.</summary>
public sealed class RequireTypeIcon : UIBase
{
    public Picture? imageIcon,
        pill;
    public Text? temperName;
    public Node? goMatchEffect;

    public void SetSin(int sin)
    {
        SetIconTexture(CardMarks.Sin(sin));
        SetSprite(pill, Tempers.Pill(sin));
        SetText(temperName, Tempers.Name(sin));
    }

    public void SetIconTexture(Sprite? icon) => SetSprite(imageIcon, icon);

    public void VisibleMatchEffect(bool visible) => SetActive(goMatchEffect, visible);
}
