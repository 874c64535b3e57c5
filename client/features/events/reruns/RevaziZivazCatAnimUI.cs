namespace KITRA.SceneRevaziZivaz;

/// <summary>The cat on a past event's trunk: asleep while it is closed, up while it runs, or offering it for free.</summary>
public sealed class RevaziZivazCatAnimUI : UIBase
{
    public required Node openTypeImage;
    public required Node goImage;
    public required Node freeImage;

    public void SetMark(bool isStop) => ShowOnly(isStop ? openTypeImage : goImage);

    public void SetFreeMark() => ShowOnly(freeImage);

    void ShowOnly(Node mark)
    {
        openTypeImage.Active = mark == openTypeImage;
        goImage.Active = mark == goImage;
        freeImage.Active = mark == freeImage;
    }
}
