namespace KITRA.SceneZevevida.UI.BG;

using KITRA.Network.Response;
using VemraUtil.Scene;

/// <summary>A background of one picture, with room for a particle effect.</summary>
public class CustomBgBase : UIBase
{
    public required RawPicture bgBase;
    public Graphic? uiFx;
    public required Node rootFx;

    public RawPicture? IconBase => bgBase;
    public Node? RootFx => rootFx;
}

/// <summary>A room. A haze sets it back behind the person, except in the dress-up app, where it is on show itself.</summary>
public sealed class BlurOnBg : CustomBgBase
{
    protected override void OnCreate() => SetEnable(uiFx, SceneManager.CurrentSceneId != SceneId.SceneZevevida);
}

/// <summary>A picture that is always clear.</summary>
public sealed class BlurOffBg : CustomBgBase;

/// <summary>A repeating pattern that drifts.</summary>
public sealed class PatternBg : CustomBgBase
{
    public required ClipPlayer anim;
    public string animName = "BG_Home_{0}_Speed_{1}";

    MasterHomeImage.List? currentData;

    /// <summary>Hiding the node stopped the clip.</summary>
    protected override void OnEnable() => SetAnim(currentData);

    public void SetAnim(MasterHomeImage.List? row)
    {
        currentData = row;
        anim.Stop();
        if (row?.animation_list is [{ direction_type: not 0, speed_type: not 0 } entry, ..])
            TextureScroll.Play(
                anim,
                string.Format(animName, TextureScroll.NameOf(entry.direction_type), entry.speed_type),
                TextureScroll.IsReversed(entry.direction_type)
            );
    }
}

/// <summary>Scrolls the repeating picture on its node; clips set the offset, in whole pictures.</summary>
public sealed class TextureScroll : Component
{
    /// <summary>Directions 5 to 8 are 1 to 4 backwards.</summary>
    static readonly string[] moveType = ["", "Diagonal_R", "Diagonal_L", "Horizontal", "Vertical"];

    public float u,
        v;

    RawPicture? picture;

    public static bool IsReversed(int direction) => direction >= moveType.Length;

    public static string NameOf(int direction) =>
        moveType.ElementAtOrDefault(IsReversed(direction) ? direction - 4 : direction) ?? "";

    public static void Play(ClipPlayer? clips, string name, bool reverse)
    {
        if (clips?[name] is not { } clip)
            return;
        clips.Stop();
        clip.Speed = reverse ? -1 : 1;
        clip.Time = reverse ? clip.Length : 0;
        clips.Play(name);
    }

    protected override void OnCreate() => picture = Node.Get<RawPicture>();

    protected override void OnLateFrame() => picture?.uvRect = picture.uvRect with { X = u, Y = v };
}
