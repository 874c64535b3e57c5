namespace KITRA.Chat.Room;

using System.Numerics;

/// <summary>A photo or a video's still in a chat; grey under its price until it is bought.</summary>
public sealed class TalkItemPicture : UIBase
{
    const float Height = 200,
        Border = 5,
        CostMargin = 12,
        UsualAspect = 4 / 3f,
        ColorSeconds = .6f;

    public required RawPicture imagePicture;

    /// <summary>Fades in over the grey picture after a purchase.</summary>
    public required RawPicture imageColored;
    public required Button buttonPitcure;
    public required Node goPlayMark,
        goCostRoot;
    public required Text textCost;

    /// <summary>The frame around the picture in its own proportions.</summary>
    public Vector2 FittingSize
    {
        get
        {
            var aspect = imagePicture.Texture is { Height: > 0 } picture ? (float)picture.Width / picture.Height : UsualAspect;
            return new Vector2(Height * aspect, Height) + new Vector2(2 * Border);
        }
    }

    public void Init(bool isMovie, int purchaseCost)
    {
        goPlayMark.Active = isMovie;
        SetCost(purchaseCost);
    }

    public void SetOnClick(Action onClick) => SetButtonListener(buttonPitcure, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            onClick();
        });

    /// <summary>Drops the price and lets a grey picture gain its colour.</summary>
    public void Unlock()
    {
        if (imagePicture is not { Material: not null } grey || imageColored is not { } colored)
            return;
        goCostRoot.Active = false;
        colored.Texture = grey.Texture;
        colored.Alpha = 0;
        colored.Node.Active = true;
        Tween
            .Fade(colored.Node, 1, ColorSeconds)
            .OnFinished(() =>
            {
                SetCost(0);
                colored.Node.Active = false;
            });
    }

    /// <summary>Lowers the price along the picture as far as it takes to stand below a point in the world.</summary>
    public void KeepCostBelow(Vector2 edge)
    {
        var depth = Node.Rect.Top - Node.ToLocal(edge).Y + CostMargin;
        var lowest = Node.Height - goCostRoot.Height - CostMargin;
        goCostRoot.AnchoredPosition = goCostRoot.AnchoredPosition with { Y = -Math.Clamp(depth, CostMargin, lowest) };
    }

    public void SetCost(int purchaseCost)
    {
        imagePicture.Material = purchaseCost > 0 ? new("UI/Grayscale") : null;
        goCostRoot.Active = purchaseCost > 0;
        buttonPitcure.MustBeMeant = purchaseCost > 0;
        textCost.Value = $"{purchaseCost:#,0}";
    }
}
