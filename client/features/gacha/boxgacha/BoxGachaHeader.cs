namespace KITRA.SceneBoxGacha;

using KITRA.Common.Header;
using KITRA.Gacha;
using KITRA.Network.Response;

/// <summary>The ways back from the drawers, and the event's points.</summary>
public sealed class BoxGachaHeader : UIBase
{
    public required TitleBase title;
    public required HeaderCommon headerCommon;
    public required RawPicture imageIcon;
    public required Text textEventPoint;

    /// <summary>Set before opening: the way back is called "Event" although the map lies below.</summary>
    public static bool IsReturnTextChange { get; set; }

    public void Init(Action onReturn, Action onHome)
    {
        title.SetTitle(LocalizeManager.Get("HOME_APP_GACHA"));
        title.SetBackAppMode(GachaHeaderViewController.BackLabel(SceneId.SceneBoxGacha, IsReturnTextChange), onReturn, true);
        IsReturnTextChange = false;
        headerCommon.SetHomeButton(onHome, true, false);
    }

    public void SetPoint(BoxGacha.List data)
    {
        BoxGachaRoot.ShowHuntIcon(data, imageIcon);
        textEventPoint.Value = $"{data.point:#,0}";
    }
}
