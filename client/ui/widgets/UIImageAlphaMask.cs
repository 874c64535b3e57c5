using System.Numerics;

/// <summary>Shows the pictures below it only where its own sprite is opaque.</summary>
public sealed class UIImageAlphaMask : Component
{
    const string Shader = "Hidden/UI/AlphaMask";

    Picture? m_MaskImage;
    Picture[] m_TargetImageList = [];

    protected override void OnLateFrame()
    {
        m_MaskImage ??= Node.Get<Picture>();
        if (m_MaskImage is not { Sprite: { } sprite } mask)
            return;
        // Collected once: pictures that are added later are not masked.
        if (m_TargetImageList.Length == 0)
        {
            m_TargetImageList = [.. Node.GetAll<Picture>().Where(image => image.Node != Node)];
            foreach (var image in m_TargetImageList)
                image.Material = new(Shader);
        }
        foreach (var image in m_TargetImageList)
            if (image.Exists() && image.Material is { } material)
                material.SetMask(sprite, mask.Node.Rect, mask.Node.LocalToWorld * Inverse(image.Node));
    }

    static Matrix3x2 Inverse(Node node) => Matrix3x2.Invert(node.LocalToWorld, out var inverse) ? inverse : Matrix3x2.Identity;
}
