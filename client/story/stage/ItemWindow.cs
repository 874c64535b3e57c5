namespace KITRA.Adv;

using System.Numerics;
using VemraUtil;
using VemraUtil.Animation;

/// <summary>A framed picture of something that is talked about.</summary>
public sealed class ItemWindow : UIBase
{
    /// <summary>After so many seconds the frame opens without its picture.</summary>
    const double PictureTimeout = 10;

    public required Node transItem,
        transCenter,
        transLeft,
        transRight;
    public required RawPicture imageIcon;
    public required AnimationInOut animInOut;

    public bool IsOn { get; private set; }
    public string ImageName { get; private set; } = "";
    public WindowStillPos Pos { get; private set; }

    /// <summary>The handle ends when the window is open.</summary>
    public Routine On(string image, WindowStillPos pos)
    {
        ImageName = image;
        Pos = pos;
        SetPos(pos);
        return StartRoutine(Open(image));
    }

    /// <summary>The handle ends when the window is closed.</summary>
    public Routine Off() => StartRoutine(Close());

    public void SetPos(WindowStillPos pos)
    {
        var anchor = pos switch
        {
            WindowStillPos.Center => transCenter,
            WindowStillPos.Left => transLeft,
            WindowStillPos.Right => transRight,
            _ => null,
        };
        if (anchor != null)
            transItem.SetParent(anchor);
    }

    /// <summary>Lifts the frame so far above the screen's bottom, or as far as the screen reaches.</summary>
    public void StandAbove(float height)
    {
        if (transItem.Parent is not { } anchor)
            return;
        var middle = Node.Height / 2;
        var half = transItem.Height / 2;
        var lowest = height + half - middle;
        var highest = middle - half;
        var lift = Math.Min(lowest, highest) - anchor.AnchoredPosition.Y;
        if (lift > transItem.AnchoredPosition.Y)
            Tween.Move(transItem, new(0, lift), .25f);
    }

    IEnumerator Open(string image)
    {
        Texture? picture = null;
        var hasEnded = false;
        var deadline = Clock.RealTime + PictureTimeout;
        GeneralImageManager.Load(
            image,
            texture =>
            {
                picture = texture;
                hasEnded = true;
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            Manager.AssetTag,
            false,
            null
        );
        yield return Close();
        while (!hasEnded && Clock.RealTime < deadline)
            yield return null;
        Show(picture);
        animInOut.Node.Active = true;
        yield return animInOut.In();
        IsOn = true;
    }

    void Show(Texture? picture)
    {
        imageIcon.Texture = picture;
        imageIcon.Enabled = picture != null;
        if (picture == null || imageIcon.Node.Parent is not { } room)
            return;
        var size = new Vector2(picture.Width, picture.Height);
        var fitted = size * Math.Min(room.Width / size.X, room.Height / size.Y);
        // The frame closes around the picture.
        transItem.Size += fitted - new Vector2(room.Width, room.Height);
        imageIcon.Node.Size = fitted;
    }

    IEnumerator Close()
    {
        if (animInOut is { Node.Active: true })
        {
            yield return animInOut.Out();
            animInOut.Node.Active = false;
        }
        IsOn = false;
    }
}
