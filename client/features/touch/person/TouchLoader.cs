namespace KITRA.SceneTouch.Loader;

using KITRA.SceneTouch.Character.Collider;

/// <summary>Makes the two things that the visited character is built from.</summary>
public static class TouchLoader
{
    const string PathFormatCollider = "Touch/collider/ch{0:000}";

    public static LayeredCharacter? CreateEmotePlayerObj(Node parent) => Templates.Load<LayeredCharacter>("Touch/Person", parent);

    /// <summary>Null for a character without hit areas.</summary>
    public static ColliderControl? LoadCharacterCollider(int charaId, Node parent)
    {
        var path = string.Format(PathFormatCollider, charaId);
        return Templates.Has(path) ? Templates.Load<ColliderControl>(path, parent) : null;
    }
}
