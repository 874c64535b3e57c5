namespace KITRA.SceneTouch.UI;

using Engine;
using KITRA.Localize;

/// <summary>The actions that are left, as a number and as lanterns that go out.</summary>
public sealed class TouchRimitCountUI : UIBase
{
    public Text? textTotal,
        textCount;
    public List<ClipPlayer> countMarks = [];

    /// <summary>What the tutorial leaves lit.</summary>
    public Node? tutorialMask;

    static int Used => TouchSystem.RimitActionMax - TouchSystem.RimitActionCount;

    public void Initialize(int maxCount)
    {
        SetText(textTotal, $"{maxCount:#,0}");
        SetText(textCount, $"{maxCount:#,0}");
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
        SetText(textCount, $"{TouchSystem.RimitActionCount:#,0}");
        countMarks.ElementAtOrDefault(mark)?.Play("Efc");
    }
}

/// <summary>The button with which the player looks away.</summary>
public sealed class TouchIgnoreButtonUI : UIBase
{
    public Button? nextButton;
    public Node? baseDisable;

    public void Initialize(Action buttonPushAction) => SetButtonListener(nextButton, buttonPushAction);

    public void SetInteractable(bool flg, bool set_diable_image)
    {
        SetButtonInteractable(nextButton, flg);
        SetActive(baseDisable, set_diable_image && !flg);
    }
}

/// <summary>One line that says what the player can do now.</summary>
public sealed class TouchHint : UIBase
{
    public Text? label;

    public void Show(string textKey)
    {
        SetText(label, LocalizeManager.Get(textKey));
        Node.Active = true;
    }
}
