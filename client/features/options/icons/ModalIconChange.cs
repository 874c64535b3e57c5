namespace KITRA.Option.Modal;

using global::System.Collections;
using KITRA.Modal;
using KITRA.Option.User;
using VemraUtil.Scene;
using DialogButton = KITRA.Modal.Button;

/// <summary>All icons in a dialog: the player's own to choose from, the missing ones with the way to them.</summary>
public sealed class ModalIconChange : ReusableModal
{
    public required UserIconChangeList list;
    public required DialogButton buttonOk;

    /// <summary>Called once the server has the chosen icon.</summary>
    public Action<int>? OnIconChange { get; set; }

    /// <summary>Ends when the dialog has closed; one that is open already only shows the newest list.</summary>
    /// <param name="current">The icon to mark.</param>
    public IEnumerator Open(int current, bool bPrepare, bool bNeedApi)
    {
        if (bNeedApi)
            yield return IconApi.Fetch(showsOverlay: !bPrepare);
        list.Init();
        list.CurrentCollectionId = current;
        list.OnTapMissing = OpenHowToGet;
        if (Node.Active)
        {
            list.AddItems();
            yield break;
        }
        buttonOk.SetButtonListener(() => StartRoutine(OnOk()), false);
        yield return Run();
    }

    void OpenHowToGet(int collectionId) =>
        SceneManager.StartCoroutineByInstance(
            ModalManager.OpenHowToGetReward(
                collectionId,
                ResponseCache.UserGetIconList?.target_access,
                Node.Parent,
                false,
                canvas.Order
            )
        );

    IEnumerator OnOk()
    {
        var chosen = list.CurrentCollectionId;
        if (!IconApi.IsSet(chosen, null))
        {
            list.SelectCollection();
            yield return IconApi.Save(chosen, null);
            if (!IconApi.IsSet(chosen, null))
                yield break;
        }
        OnIconChange?.Invoke(chosen);
        closeAction();
    }
}
