namespace KITRA.SceneZevevida.Modal;

using KITRA.Modal;

/// <summary>A picture as large as the screen allows; a tap anywhere closes it.</summary>
public sealed class BigScaleIllustrationModal : ReusableModal
{
    public required RawPicture illust;
    public required Node ground;

    /// <summary>Shows the picture, and ends when the dialog is closed.</summary>
    public IEnumerator Set(Texture picture)
    {
        illust.Texture = picture;
        // Cropped only where it is wider than its photo.
        illust.Node.Width = Math.Min(ground.Width, ground.Height * picture.Width / picture.Height);
        yield return Run();
        illust.Texture = null;
    }
}
