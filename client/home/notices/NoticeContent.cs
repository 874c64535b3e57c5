namespace KITRA.SceneHome.UI.NoticeWid;

using System.Numerics;
using KITRA.Common;

/// <summary>Icon and words of a notice, as both the toast and the bars show them.</summary>
public sealed class NoticeContent : UIBase
{
    const int Lines = 2;

    public required RawPicture appIcon;
    public required Text textNotice;

    ToastInfo? shown;

    public void Show(ToastInfo info)
    {
        shown = info;
        ShowMessage(info);

        appIcon.Node.Active = false;
        void Loaded(bool isLoaded) => appIcon.Node.Active = isLoaded && shown == info;
        if (info.tex_type == AppIconCreator.TexType.TEX_EVENT)
            AppIconCreator.SetTexture(appIcon, info.optionId, Loaded);
        else
            AppIconCreator.SetTexture(appIcon, info.tex_type, "", Loaded);
    }

    public void ShowMessage(ToastInfo info)
    {
        var message = SaveData.Language == LanguageId.Japanese ? info.message.Replace(' ', '\u00A0') : info.message;
        if (textNotice.Exists())
        {
            textNotice.Value = message;
            if (textNotice.PreferredHeight > textNotice.Node.Height)
                textNotice.Value = MessageUtility.GetEllipsis(
                    message,
                    textNotice,
                    textNotice.Node.Size - new Vector2(textNotice.FontSize, 0),
                    Lines,
                    true
                );
        }
    }
}
