namespace KITRA.SceneJOBS.UI.ShopMark;

using System.Globalization;
using KITRA.Common;

/// <summary>Loads the still life that stands for a shop.</summary>
public static class ShopIconGenerator
{
    const string PathFormatShopIcon = "IconShop/icon_shop_{0:00}";

    public static void GenerateIcon(RawPicture? image, string job_code)
    {
        if (int.TryParse(job_code, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
            PictureRequest.Load(string.Format(CultureInfo.InvariantCulture, PathFormatShopIcon, number), image);
        else
            PictureRequest.Begin(image);
    }
}

/// <summary>A worker's round face, which rocks and sweats while the job runs.</summary>
public sealed class CharacterIcon : UIBase
{
    public required ClipPlayer anim;
    public required RawPicture iconCharaLittle;
    public required Node iconAse01,
        iconAse02;

    /// <summary>0 for nobody.</summary>
    public int CharaID { get; private set; }

    public bool IsWorking
    {
        set
        {
            iconAse01.Active = value;
            iconAse02.Active = value;
            // Also set as the clip that starts by itself, so that a face that was hidden goes on when it is shown again.
            anim.Auto = value ? "Chara_Jobs_Working" : "Chara_Jobs_Working_Finish";
            anim.Stop();
            anim.Play(anim.Auto);
        }
    }

    public static void LoadIcon(int chara_id, RawPicture? image) =>
        PictureRequest.Load($"LittleCharaIcon/icon_chara_little_ch{chara_id:000}", image);

    public void Initialize(int chara_id, bool is_working)
    {
        anim.Node.Active = chara_id != 0;
        if (chara_id != 0 && chara_id != CharaID)
            LoadIcon(chara_id, iconCharaLittle);
        CharaID = chara_id;
        IsWorking = is_working;
    }
}
