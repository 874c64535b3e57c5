namespace KITRA.Chat.Top;

using System.Numerics;
using Engine;
using KITRA.Common;
using KITRA.Network;

/// <summary>The faces of a room's members: one alone, several in a ring.</summary>
public sealed class ChatIcon : UIBase
{
    const string OwnFace = "CharaIcon/icon_chara_myself001.png";
    const int MaxFaces = 8,
        MaxInRing = 5;

    /// <summary>A copy of "ui/Face".</summary>
    public Node? faceTemplate;

    public void Init(int[] charaIds)
    {
        var count = Math.Min(charaIds.Length, MaxFaces);
        var size =
            Node.Width
            * (
                count == 1 ? .92f
                : count <= 4 ? .6f
                : .4f
            );
        var radius = count == 1 ? 0 : (Node.Width - size) / 2;
        // In a crowd the first face takes the middle.
        var inMiddle = count > MaxInRing ? 1 : 0;
        for (var i = 0; i < count && Instantiate(faceTemplate, Node) is { } face; i++)
        {
            var angle = MathF.Tau * (.375f - (float)(i - inMiddle) / (count - inMiddle));
            face.Active = true;
            face.Size = new(size);
            face.AnchoredPosition = i < inMiddle ? Vector2.Zero : radius * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            LoadIcon(charaIds[i], face.Find("Picture")?.Get<RawPicture>(), face.Find("Loading"));
        }
    }

    static void LoadIcon(int charaId, RawPicture? image, Node? placeholder)
    {
        if ((charaId < 1 ? OwnFace : ResponseCache.GetMasterCharacterFromId(charaId)?.SnsIconPath) is { } path)
            PictureRequest.Load(path, image, placeholder);
    }
}
