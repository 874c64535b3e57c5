namespace KITRA.SceneQuest.UI.TeamEdit;

using System.Numerics;
using KITRA.Common;
using KITRA.Common.Card;

/// <summary>The card on its way from the list to its slot.</summary>
public sealed class FlyingCard : UIBase
{
    public const float FlightSeconds = .22f;

    public required CardSUI cardUI;

    public void Fly(CardDataManager.CardData card, Node from, TeamEditCardUI to)
    {
        SetActive(this, true);
        cardUI.Show(card);
        cardUI.ShowNumber(isPower: false, useTeamDataSin: false, isMatch: false);
        // The flight is over before a picture of its own would have loaded.
        if (from.GetBelow<CardSUI>()?.Image?.Texture is { } picture)
            PictureRequest.Begin(cardUI.Image, cardUI.imageDefault.Node).Show(picture);
        Node.AnchoredPosition = CentreOf(from.Exists() ? from : to.Node);
        Tween
            .Move(Node, CentreOf(to.Node), FlightSeconds, Curve.InOut)
            .OnFinished(() =>
            {
                SetActive(this, false);
                QuestSoundSystem.PlaySE(SeId.CardJoins);
            });
        to.PlayArrival();
    }

    Vector2 CentreOf(Node node) => Node.Parent!.ToLocal(node.ToWorld(node.Rect.Corner + node.Size / 2));
}
