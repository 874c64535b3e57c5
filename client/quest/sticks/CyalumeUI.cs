/*
 * Shows one glow stick as a button with icon, name and free count, and hands itself to the
 * callback when tapped. The shown count does not follow the data by itself: the owner has to call
 * UpdateHaveNumUI after a purchase or another change.
 */
namespace KITRA.SceneQuest.UI;

using KITRA.Common;
using KITRA.SceneQuest.SupportItemInfo;

/// <summary>One glow stick to choose, with how many are not yet in a dancer's hand.</summary>
public sealed class CyalumeUI : UIBase
{
    const int MostShown = 9999;

    public required Button iconButton;
    public required RawPicture iconImage;
    public required Text nameText,
        haveNumText;
    public required Node nowSelect,
        mark_ALL;

    public int SupportItemID { get; private set; }

    public void Initialize(int supportItemID, bool isForAll, bool isChosen, Action<CyalumeUI> onTap)
    {
        SupportItemID = supportItemID;
        var path = AllUnitScrollViewController.CyalumeIconPath(supportItemID);
        PictureRequest.Load(path, iconImage);
        SetText(nameText, ItemDataManager.Get(supportItemID)?.MasterData?.title);
        nowSelect.Active = isChosen;
        mark_ALL.Active = isForAll;
        SetButtonListener(iconButton, () => onTap(this));
        UpdateHaveNumUI();
    }

    /// <summary>
    /// With 5 owned and this stick in 2 slots of the team, the result is 3.
    /// </summary>
    public int GetNowHaveNum() =>
        ItemDataManager.TotalCountByItemId(SupportItemID) - SupportItemInfo.SupportItemIDList.Count(id => id == SupportItemID);

    /// <summary>
    /// Caps only the text: 12345 free sticks show as ×9,999.
    /// </summary>
    public void UpdateHaveNumUI() => haveNumText.Value = $"×{Math.Min(GetNowHaveNum(), MostShown):#,0}";
}
