namespace KITRA.Option;

using global::System.Collections;
using KITRA.Option.Modal;
using KITRA.Option.User;

public sealed partial class OptionRoot
{
    public required ModalIconChange modalIconChange;

    UserIconChangeViewController? IconView => viewObjs.ElementAtOrDefault((int)ViewKind.UserIcon) as UserIconChangeViewController;

    /// <summary>Whether the icon and frame page is the present one.</summary>
    public bool IsModalIconChangeOpen() => IconView is { Node.Active: true };

    public void OpenIconChange(Action<int> onChange, bool bPrepare) => OpenIconDialog(onChange, bPrepare, true);

    /// <summary>Offers an icon that was unlocked in the app above.</summary>
    public IEnumerator Resume(bool bReleaseIcon, bool bNeedApi)
    {
        if (!bReleaseIcon || !IsModalIconChangeOpen())
            yield break;
        if (bNeedApi)
            yield return IconApi.Fetch(showsOverlay: false);
        IconView!.RefreshIcons();
        OpenIconDialog(IconView.ShowSavedIcon, true, false);
    }

    void OpenIconDialog(Action<int> onChange, bool bPrepare, bool bNeedApi)
    {
        if (modalIconChange is not { } dialog || IconView is not { } page)
            return;
        dialog.OnIconChange = onChange;
        RunDialog(dialog.Open(page.ChosenIcon, bPrepare, bNeedApi));
    }
}
