namespace KITRA.SceneBattle.UI;

using System.Numerics;
using KITRA.SceneBattle.Character;
using KITRA.SceneBattle.Loader;

/// <summary>Our dancers before the closed curtain, beside the result: cheering in a warm light, or sunk in a cold one.</summary>
public sealed class CurtainCall : UIBase
{
    /// <summary>By slot.</summary>
    public List<DancerMotion> dancers = [];
    public required ClipPlayer anim;
    public required Node troupe;

    /// <summary>The dancers go, and their light with them.</summary>
    public IOperation Leave() => anim.Play("Leave");

    public void Show(bool isWin)
    {
        SetActive(this, true);
        // Two dancers share the light; the place on the right is the first to stay empty.
        if (BattleCards.At(true, 1) != null && BattleCards.At(true, 2) == null)
            troupe.AnchoredPosition += new Vector2(78, 0);
        anim.Play(isWin ? "Won" : "Lost");
        for (var slot = 0; slot < dancers.Count; slot++)
        {
            var model = BattleLoader.GetCharaResource(BattleSystem.GetCharaBattleImage(true, slot))?.Dancer;
            SetActive(dancers[slot], model != null);
            dancers[slot].Load(model, slot);
            if (isWin)
                dancers[slot].Dance(Choreography.Cheer);
            else
                dancers[slot].Hold(Pose.Lose, 1.2f, 0);
        }
    }
}
