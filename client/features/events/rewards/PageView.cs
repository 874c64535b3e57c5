namespace KITRA.SceneQuest.UI.Event;

/// <summary>Two arrows with a page label between them.</summary>
public sealed class PageView : UIBase
{
    public required Modal.Button buttonL;
    public required Modal.Button buttonR;
    public required Text textPage;

    public Action? OnLeft { get; set; }
    public Action? OnRight { get; set; }

    public void SetText(string text) => textPage.Value = text;

    public void SetLeftButton(bool bInteractable) => SetArrow(buttonL, bInteractable, () => OnLeft?.Invoke());

    public void SetRightButton(bool bInteractable) => SetArrow(buttonR, bInteractable, () => OnRight?.Invoke());

    static void SetArrow(Modal.Button arrow, bool isUsable, Action turn)
    {
        arrow.OnTap(turn);
        arrow.ButtonInteractable = isUsable;
        arrow.Node.Need<Group>().Alpha = isUsable ? 1 : .4f;
    }
}
