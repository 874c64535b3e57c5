namespace KITRA.Common.Bonds;

/// <summary>One character's bond level, gauge and points; template "ui/Bonds".</summary>
public sealed class BondsViewController : UIBase
{
    public required Slider slider;
    public required Text textLevel,
        textExp;

    public void Set(CharacterManager.CharaData? data)
    {
        if (data == null)
            return;
        var isTop = data.NeedExp < 1;
        textLevel.Value = $"{data.Ll:#,0}";
        textExp.Value = isTop ? $"{data.RelativeLp:#,0}" : $"{data.RelativeLp:#,0}/{data.NeedExp:#,0}";
        SetSliderValue(slider, isTop ? 1 : data.GetLlRatio());
    }
}

/// <summary>A row of the bonds list.</summary>
public sealed class BondsListItem : UIBase
{
    public required RawPicture imageIcon;
    public required Node defaultIcon;
    public required Text textName;
    public required BondsViewController bonds;

    public void Init(CharacterManager.CharaData? charaData)
    {
        PictureRequest.Begin(imageIcon, defaultIcon);
        bonds.Set(charaData);
        if (charaData?.MasterCharacter is not { } master)
            return;
        textName.Value = master.title;
        PictureRequest.Load(master.SnsIconPath, imageIcon, defaultIcon);
    }
}
