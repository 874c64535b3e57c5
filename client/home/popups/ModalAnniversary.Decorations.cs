/*
 * Dresses the anniversary dialog with the pictures and the effect that its event's master data
 * names. Open calls LoadImages and later SetEffect, and both accept an event without master data.
 */
namespace KITRA.Modal;

using KITRA.Common;
using KITRA.Common.Effect;
using KITRA.Network.Response;

public sealed partial class ModalAnniversary
{
    public required RawPicture imageBg,
        imageFlagL,
        imageFlagR;
    public List<RawPicture?> imageStarAs = [],
        imageStarBs = [];
    public required Node goBgDefault;

    /// <summary>Hidden effects by type, from 1. They are gone if the player has switched effects off.</summary>
    public List<Particles?> effectPrefab = [];

    void LoadImages(MasterEvent.List? master)
    {
        if (master == null)
            return;
        PictureRequest.Load(master.Anniversary_BG_Path, imageBg, goBgDefault);
        PictureRequest.Load(master.Anniversary_FlagL_Path, imageFlagL);
        PictureRequest.Load(master.Anniversary_FlagR_Path, imageFlagR);
        foreach (var star in imageStarAs)
            PictureRequest.Load(master.Anniversary_StarA_Path, star);
        foreach (var star in imageStarBs)
            PictureRequest.Load(master.Anniversary_StarB_Path, star);
    }

    void SetEffect(int effectType, string? texName)
    {
        // Types count from 1 and the list from 0, so type 2 takes index 1. Type 0, passed when
        // there is no master, gives index -1, for which ElementAtOrDefault returns null instead of
        // throwing.
        var particle = effectPrefab.ElementAtOrDefault(effectType - 1);
        EffectLoader.LoadTexture(particle, texName, () => SetActive(particle, true));
    }
}
