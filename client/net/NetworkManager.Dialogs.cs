namespace KITRA.Network;

public partial class NetworkManager
{
    static IOperation? modalObj;

    /// <summary>Not the game needs an update then, but the server.</summary>
    static bool isServerOlder;

    /// <summary>Where the pipeline talks to the player.</summary>
    public static INetworkDialogs Dialogs { get; set; } = null!;

    /// <summary>One network dialog at a time, texts by key; ends when it was tapped or has gone.</summary>
    /// <param name="title">Its title.</param>
    /// <param name="text">What has happened; may name the server's address as {0}.</param>
    /// <param name="buttonText">Its only button.</param>
    /// <param name="address">That address.</param>
    public static IEnumerator OpenModal(string title, string text, string buttonText, string address = "")
    {
        yield return Wait.While(() => modalObj is { IsFinished: false });
        var mine = Dialogs.Open(title, text, buttonText, address);
        modalObj = mine;
        using (new Hold(Off.Loading))
            yield return mine;
        // A queue that waited may have opened its own dialog within this frame.
        if (modalObj == mine)
            modalObj = null;
    }

    static void CloseModal()
    {
        if (modalObj is { IsFinished: false })
            Dialogs.Close();
        modalObj = null;
    }

    public static IEnumerator OpenMaintenanceModal()
    {
        yield return OpenModal("MODAL_MAINTENANCES_TITLE", "MODAL_MAINTENANCES_MSG", "MODAL_MAINTENANCES_BUTTON");
        StartOver();
    }

    public static IEnumerator OpenAppUpdateModal()
    {
        // The address came from outside: only a web page may open.
        if (
            !isServerOlder
            && Uri.TryCreate(ServerSettingManager.StoreUrl, UriKind.Absolute, out var page)
            && page.Scheme is "http" or "https"
        )
        {
            yield return OpenModal("NETWORK_00011", "NETWORK_00012", "NETWORK_00013", page.Authority);
            Dialogs.OpenUrl(page);
        }
        else
            yield return OpenModal(
                isServerOlder ? "NETWORK_OLD_SERVER_TITLE" : "NETWORK_00011",
                isServerOlder ? "NETWORK_OLD_SERVER" : "NETWORK_OLD_GAME",
                "NETWORK_00007",
                new Uri(ServerConfig.ApiUrl).GetLeftPart(UriPartial.Authority)
            );
        StartOver();
    }

    static void StartOver()
    {
        Reset();
        Dialogs.ReturnToRoot();
    }
}

/// <summary>What the pipeline needs of the screen.</summary>
public interface INetworkDialogs
{
    /// <summary>
    /// Opens a one-button dialog over everything, texts by localisation key, {0} in them being the address. It must take taps and the back key where a
    /// screen has switched input off or the loading overlay lies over it. Finished once it was tapped or has gone.
    /// </summary>
    IOperation Open(string title, string text, string buttonText, string address);

    /// <summary>Takes the open dialog away without its action.</summary>
    void Close();

    void OpenUrl(Uri page);

    /// <summary>Loads the root scene alone: the game starts over.</summary>
    void ReturnToRoot();
}
