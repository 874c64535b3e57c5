namespace KITRA.Phone.FriendInvite;

using System.Security.Cryptography;
using KITRA.Common.Loading;
using SkiaSharp;
using VemraUtil;

/// <summary>Hands an invitation, with the server's words and picture, to the share sheet.</summary>
public sealed class InviteViewController : UIBase
{
    public required Modal.Button buttonShare;

    Routine? sharing;

    protected override void OnCreate() =>
        buttonShare.SetButtonListener(
            () =>
            {
                if (sharing is not { IsRunning: true })
                    sharing = StartRoutine(_Share());
            },
            false
        );

    static IEnumerator _Share()
    {
        var picture = ServerSettingManager.GetTextValue(ServerSettingType.ShareImage);
        var file = "";
        if (picture != "")
        {
            var hasEnded = false;
            LoadingManager.SetSimpleLoading(true);
            try
            {
                GeneralImageManager.Download(picture, _ => hasEnded = true, _ => hasEnded = true, false);
                yield return Wait.Until(() => hasEnded);
            }
            finally
            {
                LoadingManager.SetSimpleLoading(false);
            }
            file = WritePlainCopy(picture);
        }
        var text = ServerSettingManager.GetTextValue(ServerSettingType.DefaultShare);
        VemraUtil.Share.Share.ShareExecute(file, text, file == "" ? "text/plain" : "image/png");
    }

    /// <summary>Cached pictures are enciphered and of a kind that not every program opens, so the share sheet gets a copy; empty if none can be made.</summary>
    static string WritePlainCopy(string picture)
    {
        try
        {
            var cached = Files.Inside(GeneralImageManager.SavePath, picture);
            if (!File.Exists(cached))
                return "";
            var copy = Path.ChangeExtension(cached, null) + "_share.png";
            using var image = SKImage.FromEncodedData(
                Crypt.TripleDES.Decrypt(GeneralImageManager.TDESKEY, File.ReadAllBytes(cached))
            );
            if (image == null)
                return "";
            Files.Write(copy, Capture.ToPng(image));
            return copy;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException or ArgumentException)
        {
            Util.Ad.Event.Manager.CrashlyticsLogException(e);
            return "";
        }
    }
}
