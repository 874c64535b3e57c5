/*
 * Holds the two small views of the carousel: a banner that hands its lineup id to the click
 * handler, and a page dot that is lit by switching a node.
 */
namespace KITRA.Shop.UI;

using KITRA.Network.Response;

/// <summary>One banner; a tap buys the lineup it advertises.</summary>
public sealed class BannerUI : UIBase
{
    public required RawPicture rawImage;
    public required Button button;

    public void Init(MasterBanner.List banner, Action<int> onClick)
    {
        // LoadImage hides the picture first, so a banner whose picture is missing stays blank but
        // can still be tapped.
        Utility.LoadImage(banner.BannerImagePath, rawImage, isUrgent: true);
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            onClick(banner.lineup_id);
        });
    }
}

/// <summary>One dot under the carousel.</summary>
public sealed class PageUI : UIBase
{
    public required Node onObj;

    public bool IsOn
    {
        get => onObj is { Active: true };
        set => onObj.Active = value;
    }
}
