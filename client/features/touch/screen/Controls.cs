namespace KITRA.SceneTouch.UI;

/// <summary>The actions that are left, as a number and as lanterns that go out.</summary>
public sealed class TouchRimitCountUI : UIBase
{
    public required Text textTotal,
        textCount;
    public List<ClipPlayer> countMarks = [];

    /// <summary>What the tutorial leaves lit.</summary>
    public required Node tutorialMask;

    static int Used => TouchSystem.RimitActionMax - TouchSystem.RimitActionCount;

    public void Initialize(int maxCount)
    {
        textTotal.Value = $"{maxCount:#,0}";
        textCount.Value = $"{maxCount:#,0}";
    }

    /// <summary>Puts out the lantern of the action just used.</summary>
    public void UpdateRimitCountMarks() => PutOut(Used - 1);

    /// <summary>Puts out the lanterns of all used actions.</summary>
    public void SetRimitCountMarks()
    {
        for (var mark = 0; mark < Used; mark++)
            PutOut(mark);
    }

    void PutOut(int mark)
    {
        textCount.Value = $"{TouchSystem.RimitActionCount:#,0}";
        countMarks.ElementAtOrDefault(mark)?.Play("Efc");
    }
}

/// <summary>The button with which the player looks away.</summary>
public sealed class TouchIgnoreButtonUI : UIBase
{
    public required Button nextButton;
    public required Node baseDisable;

    public void Initialize(Action buttonPushAction) => SetButtonListener(nextButton, buttonPushAction);

    public void SetInteractable(bool flg, bool set_diable_image)
    {
        SetButtonInteractable(nextButton, flg);
        baseDisable.Active = set_diable_image && !flg;
    }
}

/// <summary>One line that says what the player can do now.</summary>
public sealed class TouchHint : UIBase
{
    public required Text label;

    public void Show(string textKey)
    {
        label.Value = LocalizeManager.Get(textKey);
        Node.Active = true;
    }
}
