namespace KITRA.Modal;

using Engine;
using static KITRA.Data.CardDataManager;

// Stand-in for cards: the details close again at once.
/// <summary>The details of one card, over any screen.</summary>
public sealed class CardInfoModal : UIBase
{
    public const string Template = "Modal/Modal_CardInfo";

    public Canvas? canvas;
    public Node? closeBtn_Rect,
        tutorial_Mask_SkillInfo_Rect;

    public void Init(
        CardData data,
        Action? closeEvent,
        Action? closeBeginEvent,
        bool isRewardInfo,
        bool useTeamDataSin,
        Action? goTree,
        Node? reopenWaitOb
    )
    {
        Node.Destroy();
        closeEvent?.Invoke();
    }
}
