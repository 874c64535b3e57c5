namespace KITRA.SceneContacts;

using KITRA.Common.Card;

/// <summary>A card's value in one temper; templates leave out what they do not show.</summary>
public sealed class CardInfoAttrUIIcon : UIBase
{
    public required Picture imageIcon;
    public required Text attrNumText;
    public Text? attrText,
        attrNumText_after;

    public SinsType sinTyep { get; private set; }

    public void Init(SinsType sin, int num)
    {
        sinTyep = sin;
        imageIcon.Sprite = CardMarks.Sin((int)sin);
        SetText(attrText, Words.Sin((int)sin));
        SetValue(num);
    }

    public void SetValue(int num) => attrNumText.Value = $"{num:#,0}";

    public void SetAfterValue(int num) => SetText(attrNumText_after, $"{num:#,0}");
}
