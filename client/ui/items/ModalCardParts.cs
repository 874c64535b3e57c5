namespace KITRA.Modal;

using KITRA.Common.Card;
using FragmentData = KITRA.Data.CardDataManager.CardFragmentData;

/// <summary>Shows a card's scraps and how many are still missing; may offer to make the card.</summary>
public sealed class ModalCardParts : ClosableModal
{
    public required Text textNameCardParts,
        textSentence,
        textProgress;
    public required Slider slider;
    public required CardPartsLUI cardImage;
    public required Button compositeButton;

    /// <summary>Leads to where a card is made of these scraps.</summary>
    public static event Action<int>? OpenCardApp;

    Action? onClose,
        onComposite;

    /// <summary>The form that only explains.</summary>
    public void Init(FragmentData? record, Action? onClose, bool isMovieStillMark)
    {
        this.onClose = onClose;
        Setup(record, isMovieStillMark);
        SetText(buttonClose?.Text, LocalizeManager.Get("CARDPARTS_DETAIL_CLOSE"));
    }

    /// <summary>The form that leads to the card app once there are enough scraps.</summary>
    public void Init(FragmentData? record, Action? onClose, Action? onComposite, bool isMovieStillMark)
    {
        Init(record, onClose, isMovieStillMark);
        this.onComposite = onComposite;
        SetText(buttonClose?.Text, LocalizeManager.Get("CARDPARTS_DETAIL_CANCEL"));
        if (record is not { IsComplete: true, master_fragment: { } master })
            return;
        compositeButton.Node.Active = true;
        compositeButton.Init(LocalizeManager.Get("CARDPARTS_DETAIL_COMPOSITE"), () => OnClick_Composite(master.item_id));
    }

    void Setup(FragmentData? record, bool isMovieStillMark)
    {
        if (record?.master_fragment is not { } master)
            return;
        cardImage.Init(record, null, isMovieStillMark);
        var item = ItemDataManager.Get(master.item_id)?.MasterData;
        SetText(textNameCardParts, item?.title);
        SetText(textSentence, item?.detail);
        var held = record.fragment.have_num;
        textProgress.Value = LocalizeManager.Format("GACHA_MODAL_CARDPARTS_PROGRESS", held, master.need_num);
        if (!slider.Exists())
            return;
        slider.Max = master.need_num;
        Tween.Run(slider.Node, share => slider.Value = share * Math.Min(held, master.need_num), .6f, Curve.Names["out"]);
    }

    protected override void OnCloseRequested() => onClose?.Invoke();

    void OnClick_Composite(int fragmentItemId)
    {
        if (!Finish())
            return;
        OpenCardApp?.Invoke(fragmentItemId);
        onComposite?.Invoke();
    }
}

public sealed partial class ModalManager
{
    const string CardPartsPath = "Modal/Modal_Card_Parts";

    public static ModalCardParts? OpenCardPartsDetail(
        FragmentData? fragmentData,
        Action? onClose = null,
        bool isMovieStillMark = true
    ) => Open<ModalCardParts>(CardPartsPath, prepare: dialog => dialog.Init(fragmentData, onClose, isMovieStillMark));

    public static ModalCardParts? OpenCompositeCardPartsDetail(
        FragmentData? fragmentData,
        Action? onCancel,
        Action? onComposite
    ) => Open<ModalCardParts>(CardPartsPath, prepare: dialog => dialog.Init(fragmentData, onCancel, onComposite, true));
}
