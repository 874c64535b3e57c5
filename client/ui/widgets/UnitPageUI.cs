namespace KITRA.SceneQuest.UI;

/// <summary>A dot that stands for a page.</summary>
public sealed class UnitPageUI : UIBase
{
    public required Node page_On;

    /// <summary>Its page is the one shown.</summary>
    public bool SetPageOn
    {
        set => page_On.Active = value;
    }
}
