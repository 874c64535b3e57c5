namespace KITRA.Gacha;

using KITRA.Common;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.SceneGacha;
using KITRA.SceneGacha.Sequence;
using KITRA.SceneShop;
using KITRA.Shop;
using KITRA.Util.Sound;

// What a tap on a draw button leads to: a free draw, the choice how to pay, or the offer to make up for what is missing.
public sealed partial class GachaViewController
{
    static readonly ItemType[] shortageOrder = [ItemType.Virtual, ItemType.RurerEdev, ItemType.Gacha];

    public ShopSupplyVirtualController virtualSupply = null!;

    /// <summary>From the tap until its dialog or call has ended; further taps are ignored.</summary>
    bool isBusy;

    void SetBusy(bool value)
    {
        isBusy = value;
        banner.ShowArrows(!value);
    }

    void Release()
    {
        SetBusy(false);
        UpdateView();
    }

    bool CanDraw(DrawOffer offer) =>
        offer.IsValid
        && (
            !gachaData!.Data!.IsEventBirthday || UserBirthdayEventDataManager.Get() is { } day && day.gacha_count < day.gacha_max
        );

    void OnClick_Draw(DrawOffer offer)
    {
        if (isBusy)
            return;
        if (CanDraw(offer))
            ExecuteProc(offer);
        else
            ToastCommonManager.SetToastCommon(
                LocalizeManager.Get(
                    gachaData!.Data!.IsEventBirthday ? "GACHA_TOP_NOTICE_BIRTHDAY_EXECUTED" : "GACHA_TOP_NOTICE_EXECUTED"
                )
            );
    }

    void ExecuteProc(DrawOffer offer)
    {
        if (gachaData!.Data!.IsEnd)
            OpenTimeOver("");
        else if (offer.Free is { State.IsCountFree: true } counted && !counted.State.IsCountFreeRelease(false))
            OpenTimeOver("_50");
        else if (offer.Free is { } free)
        {
            SePlayer.PlaySE(SeId.DecideBuy, false);
            Draw(free.Master);
        }
        else if (offer.PaidModes.Any(DrawOffer.CanPay))
            GachaConfirmProc(offer);
        else
            ShortageProc(offer);
    }

    void Draw(MasterGacha.List.Mode mode)
    {
        SetBusy(true);
        GachaCoroutineManager.StartCoroutineByInstance(GachaController.ExecuteGacha(gachaData!.GachaId, mode, Release));
    }

    void GachaConfirmProc(DrawOffer offer)
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        SetBusy(true);
        Modal.Manager.GetModalConfirm(null).Init(gachaData!.MasterData!, [.. offer.PaidModes], Pay, Release);

        void Pay(MasterGacha.List.Mode mode)
        {
            if (gachaData.Data!.IsEnd)
                OpenTimeOver("");
            else
                Draw(mode);
        }
    }

    /// <summary>The suffix picks the texts: none for the board, "_50" for its free letters. However it is closed, the menu is built anew.</summary>
    void OpenTimeOver(string suffix)
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        SetBusy(true);
        var text = LocalizeManager.Get("GACHA_TIMEOVER_MODAL_MESSAGE" + suffix);
        ModalManager
            .Open1Button(Size.S, "", text, LocalizeManager.Get("GACHA_TIMEOVER_MODAL_OK_BUTTON" + suffix), Rebuild)
            ?.SetBgButtonListener(Rebuild);

        void Rebuild()
        {
            Release();
            SceneGacha.option.InitGachaId = gachaData!.GachaId;
            SceneGacha.Call_NextSequence?.Invoke(Sequence.Setting, null);
        }
    }

    void ShortageProc(DrawOffer offer)
    {
        var mode = shortageOrder
            .Select(type => offer.PaidModes.LastOrDefault(x => DrawOffer.PaidIn(x) == type))
            .FirstOrDefault(x => x != null);
        if (mode == null)
            return;
        SePlayer.PlaySE(SeId.Select, false);
        var shortage = ItemDataManager.GetShortageCount(mode.cost[0].item_id, mode.cost[0].need_count);
        var type = DrawOffer.PaidIn(mode);
        if (type == ItemType.Gacha)
        {
            SceneShop.PlayShopScene(type);
            return;
        }
        var perGem = Math.Max(1, ServerSettingManager.Get(ServerSettingType.ScRecoveryHc)?.value ?? 1);
        GachaCoroutineManager.StartCoroutineByInstance(
            type == ItemType.Virtual
                ? virtualSupply.Supply(UpdateView, (shortage + perGem - 1) / perGem)
                : ShopShortageController.ShortageProc(shortage, type, UpdateView, null, null)
        );
    }
}
