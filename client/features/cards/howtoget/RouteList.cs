namespace KITRA.SceneContacts;

using KITRA.Common;

/// <summary>The rows of a how-to-get dialog, or a line that there are none; template "Contacts/Routes".</summary>
public sealed class RouteList : UIBase
{
    public required Node accessRootObj,
        noneText;
    readonly List<ConfirmationAccessUI> rows = [];

    /// <summary>That a tap leads there; empty while no row does.</summary>
    public string Hint => rows.Exists(static row => row.arrow.Active) ? LocalizeManager.Get("HOWTOGET_CARD_MESSAGE") : "";

    public void Clear()
    {
        foreach (var row in rows)
            row.Node.Destroy();
        rows.Clear();
        accessRootObj.AnchoredPosition = default;
        noneText.Active = true;
    }

    public ConfirmationAccessUI Add()
    {
        var row = Templates.Load<ConfirmationAccessUI>(ConfirmationAccessUI.Template, accessRootObj)!;
        row.Node.Name = $"Route{rows.Count + 1}";
        if (IsActive)
            ListEntrance.Show(row.Node, rows.Count);
        rows.Add(row);
        noneText.Active = false;
        return row;
    }
}
