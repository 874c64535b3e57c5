namespace KITRA.Shop.UI;

using VemraUtil.Animation;

/// <summary>One tab of the shop.</summary>
public sealed class MenuTab : UIBase
{
    public required Toggle toggle;
    public required AnimationInOut animInOut;
    public required Text tabNameText;
    public required Node goBadge;
    Action<bool>? onValueChanged;

    public bool IsOn
    {
        set => SetToggleValue(toggle, value);
    }
    public bool Interactable
    {
        set => SetButtonInteractable(toggle, value);
    }

    public void Init(string tabName, Action<bool> onValueChanged)
    {
        this.onValueChanged = onValueChanged;
        tabNameText.Value = tabName;
        SetToggleListener(toggle, ToggleChanged);
    }

    public void SetBadge(bool flag) => goBadge.Active = flag;

    void ToggleChanged(bool value)
    {
        if (value)
        {
            SePlayer.PlaySE(SeId.Select, false);
            animInOut.In();
        }
        else
            animInOut.Out();
        onValueChanged?.Invoke(value);
    }
}

/// <summary>The line that slides under the chosen tab.</summary>
public sealed class TabLineUI : UIBase
{
    const float SlideSeconds = .1f;

    public required Node lineImage;

    /// <summary>Where the line stands for each visible tab, from the left.</summary>
    public Node?[] posTransforms = [];
    int selectOld;

    /// <param name="index">The tab.</param>
    /// <param name="inactiveToggles">How many tabs before it are hidden.</param>
    public void Move(int index, int inactiveToggles)
    {
        var slot = index - inactiveToggles;
        if (slot == selectOld)
            return;
        selectOld = slot;
        if (lineImage.Exists() && posTransforms.ElementAtOrDefault(slot) is { } marker)
            Tween.Move(lineImage, new(marker.LocalPosition.X, marker.LocalPosition.Y), SlideSeconds);
    }
}
