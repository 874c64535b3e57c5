namespace KITRA.Gacha.Direction;

using System.Numerics;
using Engine;

/// <summary>The reading glass that glides from letter to letter.</summary>
public sealed class Planchette : UIBase
{
    public Node? rareObj,
        chargePlanchetteObj,
        freePlanchetteObj;
    public Vector2 rest;

    public void SetRarePlanchette(bool isRare) => SetActive(rareObj, isRare);

    public void SetPlanchetteType(bool isVirtual)
    {
        SetActive(freePlanchetteObj, isVirtual);
        SetActive(chargePlanchetteObj, !isVirtual);
    }

    public Tween MovePlanchette(Node target, float duration, float delay) =>
        Tween.Move(Node, target.AnchoredPosition, duration, Curve.Names["inOut"], delay);

    /// <summary>Ends its move and lays it down.</summary>
    public void Skip() => Tween.Move(Node, rest, 0);
}
