namespace KITRA.Common;

using VemraUtil.Scene;

/// <summary>The tag under which the home screen loads its content and keeps it when everything else is released.</summary>
public static class LoadTagGenerator
{
    public const string TagNameHome = "home";

    /// <summary>Empty outside the home screen, unless the tag is wanted everywhere.</summary>
    public static string GenerateTagByHome(bool currentscene_only = true) =>
        currentscene_only && SceneManager.CurrentSceneId != SceneId.SceneHome ? "" : TagNameHome;
}
