namespace KITRA.SceneWeekQuest.Game;

using KITRA.Common;
using VemraUtil;

/// <summary>The postcard of the end screen, with a star for each round won; three stars bring the gold one.</summary>
public sealed class MinigameResult : UIBase
{
    const string TAG = "weekquestresult";

    public required RawPicture imageItemIcon;
    public required Text textItemName;
    public List<Node> stars = [],
        specialParts = [];

    public static void Preload(int orderId)
    {
        GeneralImageManager.ClearCacheByTag(TAG);
        if (ResponseCache.MetaGetData?.GetOrder(orderId) is not { } order)
            return;
        GeneralImageManager.Download(order.IconPathL_Sp, null, null, false);
        GeneralImageManager.Download(order.IconPathL_Normal, null, null, false);
    }

    public void Init(int orderId, int roundsWon)
    {
        var isSpecial = roundsWon == MinigameData.MaxChallengeCount;
        specialParts.ForEach(part => SetActive(part, isSpecial));
        foreach (var (index, star) in stars.Index())
            SetActive(star, index < roundsWon);
        SetActive(this, true);
        if (ResponseCache.MetaGetData?.GetOrder(orderId) is not { } order)
            return;
        textItemName.Value = order.title;
        PictureRequest.Load(isSpecial ? order.IconPathL_Sp : order.IconPathL_Normal, imageItemIcon, tag: TAG);
    }
}
