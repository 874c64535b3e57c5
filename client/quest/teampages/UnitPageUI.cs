namespace KITRA.SceneQuest.UI;

using Engine;

/// <summary>A dot that stands for a page.</summary>
public sealed class UnitPageUI : UIBase
{
    public Node? page_On;

    /// <summary>Its page is the one shown.</summary>
    public bool SetPageOn
    {
        set => SetActive(page_On, value);
    }
}
