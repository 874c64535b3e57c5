namespace KITRA.Util.SNS;

using KITRA.Common.Loading;

/// <summary>The first network in which the player may have an account.</summary>
public sealed class FacebookManager : BehaviourSingleton<FacebookManager>
{
    const string Network = "Social account";

    /// <summary>Gives the player's id there; empty when nobody logged in.</summary>
    public static void Login(Action<string> onResultEvent) =>
        StartCoroutineByInstance(OnceReady(() => Platform.Social.Login(Network, onResultEvent)));

    public static void Logout(Action? didLogout) =>
        StartCoroutineByInstance(
            OnceReady(() =>
            {
                Platform.Social.Logout(Network);
                didLogout?.Invoke();
            })
        );

    static IEnumerator OnceReady(Action action)
    {
        yield return Wait.Until(() => Platform.Social.IsReady);
        action();
    }
}

/// <summary>The second one, where the player can also post.</summary>
public sealed class TwitterManager : BehaviourSingleton<TwitterManager>
{
    const string Network = "Notice board";

    /// <inheritdoc cref="FacebookManager.Login"/>
    public static void Login(Action<string> onResultEvent)
    {
        Logout();
        LoadingManager.SetSimpleLoading(true);
        Platform.Social.Login(Network, id =>
        {
            LoadingManager.SetSimpleLoading(false);
            onResultEvent(id);
        });
    }

    public static void Logout() => Platform.Social.Logout(Network);

    /// <summary>Tells whether it was posted.</summary>
    public static void PostMessage(string message, Action<bool> onFinish)
    {
        if (Platform.Social.UserId(Network) != "")
            Platform.Social.Post(Network, message, onFinish);
        else
            Login(id =>
            {
                if (id == "")
                    onFinish(false);
                else
                    Platform.Social.Post(Network, message, onFinish);
            });
    }
}
