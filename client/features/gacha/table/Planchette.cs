namespace KITRA.Gacha.Direction;

using System.Numerics;

/// <summary>The reading glass that glides from letter to letter.</summary>
public sealed class Planchette : UIBase
{
    public required Node rareObj,
        chargePlanchetteObj,
        freePlanchetteObj;
    public Vector2 rest;

    public void SetRarePlanchette(bool isRare) => rareObj.Active = isRare;

    public void SetPlanchetteType(bool isVirtual)
    {
        freePlanchetteObj.Active = isVirtual;
        chargePlanchetteObj.Active = !isVirtual;
    }

    public Tween MovePlanchette(Node target, float duration, float delay) =>
        Tween.Move(Node, target.AnchoredPosition, duration, Curve.Names["inOut"], delay);

    /// <summary>Ends its move and lays it down.</summary>
    public void Skip() => Tween.Move(Node, rest, 0);
}
