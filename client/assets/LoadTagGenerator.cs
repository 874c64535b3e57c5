namespace KITRA.Common;

using VemraUtil.Scene;

/// <summary>Tags under which assets are loaded and let go together.</summary>
public static class LoadTagGenerator
{
    public const string TagNameHome = "home";

    /// <summary>Home's tag, unless another scene is current.</summary>
    public static string GenerateTagByHome(bool currentscene_only = true) =>
        !currentscene_only || SceneManager.CurrentSceneId == SceneId.SceneHome ? TagNameHome : "";
}
