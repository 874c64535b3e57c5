namespace KITRA.SceneBirthday.UI;

using KITRA.Common;
using KITRA.Modal;

/// <summary>Tells what the birthday brings, with a picture for each bonus.</summary>
public sealed class BirthdayBonusModalUI : ReusableModal
{
    public RawPicture[] bonusImages = [];

    public void Init()
    {
        foreach (var (index, image) in bonusImages.Index())
            LoadBonusInfoImage(image, index + 1, SaveData.Language);
    }

    static void LoadBonusInfoImage(RawPicture image, int infoNo, LanguageId language) =>
        PictureRequest.Load($"UserBirthdayEvent/BonusInfo_{UserBirthdayEventDataManager.EventCode}_{infoNo}_{language}", image);

    public override IEnumerator Open()
    {
        SePlayer.PlaySE(SeId.ShowPopup, false);
        return Run();
    }

    public override IEnumerator Close()
    {
        SePlayer.PlaySE(SeId.ShowPopup, false);
        return base.Close();
    }
}
