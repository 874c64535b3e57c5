namespace KITRA.Common;

/// <summary>On the list of a drop-down, which is shown and hidden by its node: the back key closes it, and so does leaving its screen.</summary>
public sealed class DropDownList : UIBase
{
    protected override void OnEnable() => BackButtonManager.SetBackAction(Close);

    protected override void OnDisable()
    {
        Close();
        if (BackButtonManager.IsExistInstance)
            BackButtonManager.DelItemBackAction(Close);
    }

    void Close() => Node.Active = false;
}
