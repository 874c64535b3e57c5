namespace KITRA.SceneTitle;

/// <summary>Explains in a picture what the device is going to ask. A tap closes it.</summary>
public sealed class ModalAndroidPermission : UIBase
{
    public required KITRA.Modal.Button buttonBg;
    public required Picture imageJp,
        imageEn;

    public void Init(Action onTap)
    {
        buttonBg.SetButtonListener(onTap);
        var isJapanese = SaveData.Language == LanguageId.Japanese;
        imageJp.Node.Active = isJapanese;
        imageEn.Node.Active = !isJapanese;
    }
}
