namespace KITRA.Chat.Top;

using System.Numerics;
using KITRA.Common;

/// <summary>The faces of a room's members: one alone, several in a ring.</summary>
public sealed class ChatIcon : UIBase
{
    const string OwnFace = "CharaIcon/icon_chara_myself001.png";
    const int MaxFaces = 8,
        MaxInRing = 5;

    /// <summary>Where a ring's first face stands, in turns from the right.</summary>
    const float UpperLeft = .375f;

    /// <summary>A copy of "ui/Face".</summary>
    public required Node faceTemplate;

    public void Init(int[] charaIds)
    {
        var count = Math.Min(charaIds.Length, MaxFaces);
        var size = Node.Width * ShareOfWidth(count);
        var radius = count == 1 ? 0 : (Node.Width - size) / 2;
        // In a crowd the first face takes the middle.
        var inMiddle = count > MaxInRing ? 1 : 0;
        for (var i = 0; i < count && Instantiate(faceTemplate, Node) is { } face; i++)
        {
            var angle = MathF.Tau * (UpperLeft - (float)(i - inMiddle) / (count - inMiddle));
            face.Active = true;
            face.Size = new(size);
            face.AnchoredPosition = i < inMiddle ? Vector2.Zero : radius * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            LoadIcon(charaIds[i], face.Find("Picture")?.Get<RawPicture>(), face.Find("Loading"));
        }
    }

    /// <summary>How wide each face is beside so many others.</summary>
    static float ShareOfWidth(int faces) =>
        faces switch
        {
            1 => .92f,
            <= 4 => .6f,
            _ => .4f,
        };

    static void LoadIcon(int charaId, RawPicture? image, Node? placeholder)
    {
        if ((charaId < 1 ? OwnFace : ResponseCache.GetMasterCharacterFromId(charaId)?.SnsIconPath) is { } path)
            PictureRequest.Load(path, image, placeholder);
    }
}
