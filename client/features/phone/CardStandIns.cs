namespace KITRA.SceneChat;

using KITRA.SceneHome.App;

// Stand-in for phone: asks for the app without opening the chat.
public sealed partial class SceneChat
{
    public static void PlayChat(int collectionId) => AppSceneManager.LoadAppScene(SceneId.SceneChat, null);
}
