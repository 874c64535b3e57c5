namespace KITRA.SceneCardStory;

using KITRA.Common;

/// <summary>A round tab with a face or a sign, and its name below.</summary>
public sealed class TabToggle : KITRA.Common.Tab.TabToggle
{
    public required RawPicture imageIconChara;
    public required Node goFace;

    /// <param name="picture">The face's path on the content server; without one the tab keeps its sign.</param>
    public void Init(string? picture, string text)
    {
        SetText(textTabName, text);
        goFace.Active = picture != null;
        if (picture != null)
            PictureRequest.Load(picture, imageIconChara);
    }
}
