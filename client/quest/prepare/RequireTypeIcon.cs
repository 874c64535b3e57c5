/*
 * Draws one sin as icon, pill and name through SetSin, while the match effect is switched
 * separately, which the stage side does by battle type.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Common.Card;

/// <summary>A temper that the stage favours.</summary>
public sealed class RequireTypeIcon : UIBase
{
    public required Picture imageIcon,
        pill;
    public required Text temperName;
    public required Node goMatchEffect;

    public void SetSin(int sin)
    {
        SetIconTexture(CardMarks.Sin(sin));
        pill.Sprite = Tempers.Pill(sin);
        temperName.Value = Tempers.Name(sin);
    }

    public void SetIconTexture(Sprite? icon) => imageIcon.Sprite = icon;

    public void VisibleMatchEffect(bool visible) => goMatchEffect.Active = visible;
}
