namespace KITRA.Gacha;

using KITRA.Common;
using KITRA.Common.Header;
using KITRA.SceneShop;
using KITRA.Shop;

// What a tap on a draw button leads to: a free draw, the choice how to pay, or the offer to make up for what is missing.
public sealed partial class GachaViewController
{
    static readonly ItemType[] shortageOrder = [ItemType.Virtual, ItemType.RurerEdev, ItemType.Gacha];

    readonly ConfirmModalController confirmController = new();

    /// <summary>From the tap until its dialog or call has ended; further taps are ignored.</summary>
    bool isBusy;

    void Lock()
    {
        isBusy = true;
        ShowArrows(false);
        StopCheckFreeRecovery();
    }

    void Unlock()
    {
        isBusy = false;
        ShowArrows(true);
        ResetDrawButtons();
        UpdateView();
        StartCheckFreeRecovery();
    }

    void ResetDrawButtons()
    {
        singleButton.ResetButtonListener();
        loneButton.ResetButtonListener();
        tenButton.ResetButtonListener();
    }

    bool CanDraw(DrawOffer offer) =>
        offer.IsValid
        && (
            !gachaData!.Data!.IsEventBirthday || UserBirthdayEventDataManager.Get() is { } day && day.gacha_count < day.gacha_max
        );

    void OnClick_Single() => OnClick_Draw(single);

    void OnClick_Ten() => OnClick_Draw(ten);

    void OnClick_Draw(DrawOffer offer)
    {
        if (isBusy)
            return;
        if (CanDraw(offer))
            ExecuteProc(offer);
        else
        {
            NoticeExecuted(gachaData!.Data!.IsEventBirthday);
            ResetDrawButtons();
        }
    }

    static void NoticeExecuted(bool isBirthdayGacha) =>
        ToastCommonManager.SetToastCommon(
            LocalizeManager.Get(isBirthdayGacha ? "GACHA_TOP_NOTICE_BIRTHDAY_EXECUTED" : "GACHA_TOP_NOTICE_EXECUTED")
        );

    void ExecuteProc(DrawOffer offer)
    {
        Lock();
        var gachaId = gachaData!.GachaId;
        if (gachaData.Data!.IsEnd)
            TimeOverDialog.OpenForBoard(gachaId, Unlock);
        else if (offer.Free is { State.IsFree: false })
            TimeOverDialog.OpenForFreeLetters(gachaId, Unlock);
        else if (offer.Free is { } free)
        {
            SePlayer.PlaySE(SeId.DecideBuy, false);
            GachaCoroutineManager.StartCoroutineByInstance(GachaController.ExecuteGacha(gachaId, free.Master, Unlock));
        }
        else if (offer.PaidModes.Any(DrawOffer.CanPay))
            GachaConfirmProc(offer);
        else
            GachaCoroutineManager.StartCoroutineByInstance(ShortageProc(offer));
    }

    void GachaConfirmProc(DrawOffer offer)
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        var byPayable = offer.PaidModes.Where(mode => mode.cost.Length > 0).ToLookup(DrawOffer.CanPay);
        var dialog = Modal.Manager.GetModalConfirm(null);
        dialog.OnCancelFinished = Unlock;
        confirmController.Init(gachaData!.MasterData!, byPayable[true], byPayable[false], dialog, Unlock);
    }

    IEnumerator ShortageProc(DrawOffer offer)
    {
        var mode = shortageOrder
            .Select(type => offer.PaidModes.LastOrDefault(x => DrawOffer.PaidIn(x) == type))
            .FirstOrDefault(x => x != null);
        if (mode != null)
        {
            SePlayer.PlaySE(SeId.Select, false);
            var shortage = ItemDataManager.GetShortageCount(mode.cost[0].item_id, mode.cost[0].need_count);
            var perGem = Math.Max(1, ServerSettingManager.Get(ServerSettingType.ScRecoveryHc)?.value ?? 1);
            var type = DrawOffer.PaidIn(mode);
            if (type == ItemType.Gacha)
                SceneShop.PlayShopScene(type);
            else if (type == ItemType.Virtual)
                yield return ShopSupplyController.Supply(CurrencyType.Virtual, UpdateView, (shortage + perGem - 1) / perGem);
            else
                yield return ShopShortageController.ShortageProc(shortage, type, UpdateView, null, null);
        }
        Unlock();
    }
}
