namespace KITRA.SceneBoxGacha.Modal.Result;

using KITRA.CardCutin;
using KITRA.Gacha;
using KITRA.Modal;
using KITRA.Network.Response;

/// <summary>The drawer opens, then its letters show what they held; more can be opened from here.</summary>
public sealed class ModalResult : ClosableModal
{
    // Until the prizes have turned face up.
    const float FlipSeconds = .5f;

    /// <summary>The cabinet gives way to the prizes.</summary>
    const float FadeSeconds = .25f;

    public required ClipPlayer animOpening;
    public required UIEventTrigger eventTriggerOpening;
    public required Node goResultRoot,
        goExecuteButtonRoot,
        goMarkComplete,
        canLeaveNote;
    public required GachaResultViewController prizes;
    public required Picture imageTag;
    public required RawPicture imageHuntIcon;
    public required Text textDrawer,
        textHavePoint;
    public required ButtonExecute buttonExecute1,
        buttonExecute10;
    public required KITRA.Modal.Button buttonNext;

    [Runtime]
    public Action<int>? OnExecute;

    /// <summary>couldSkip: the drawer could be left even before this draw, so that this is no news.</summary>
    public void Open(
        BoxGacha.List boxGacha,
        BoxGachaResult result,
        Sprite? tag,
        string drawer,
        bool couldSkip,
        Action<BoxGacha.List, Action<bool>> skipProc
    )
    {
        var canSkip = new BoxOffer(boxGacha).SkipState == BoxGachaRoot.SkipButtonState.Active;
        imageTag.Sprite = tag;
        textDrawer.Value = drawer;
        BoxGachaRoot.ShowHuntIcon(boxGacha, imageHuntIcon);
        textHavePoint.Value = $"{boxGacha.point:#,0}";
        SetExecuteButtons(boxGacha, result.is_finish != 0);
        buttonNext.Node.Active = canSkip;
        buttonNext.SetButtonListener(() => skipProc(boxGacha, OnSkipAnswered), false);
        StartRoutine(Present(boxGacha, result, canSkip && !couldSkip));
        StartRoutine(CheckPeriod(boxGacha));
    }

    void SetExecuteButtons(BoxGacha.List data, bool bFinishBox)
    {
        var affordable = new BoxOffer(data).Affordable;
        goExecuteButtonRoot.Active = !bFinishBox && affordable > 0;
        buttonClose!.SetPrimary(!goExecuteButtonRoot.Active);
        buttonExecute1.Init(data, 1, affordable > 0, DrawAgain);
        buttonExecute10.Init(data, affordable, affordable > 1, DrawAgain);
    }

    void OnSkipAnswered(bool didSkip)
    {
        if (didSkip)
            Close();
    }

    void DrawAgain(int times)
    {
        if (!Finish())
            return;
        HoldClosing(false);
        OnExecute?.Invoke(times);
    }

    protected override void OnCloseRequested() => HoldClosing(false);

    /// <summary>An impatient Esc or tap beside the prizes must not close them unseen; the buttons work at once.</summary>
    void HoldClosing(bool isHeld)
    {
        BackButtonManager.BackStop = isHeld;
        buttonBg!.ButtonInteractable = !isHeld;
    }

    IEnumerator Present(BoxGacha.List boxGacha, BoxGachaResult result, bool bSkipNew)
    {
        HoldClosing(true);
        try
        {
            yield return ShowPrizes(boxGacha, result);
        }
        finally
        {
            if (!IsFinished)
                HoldClosing(false);
        }
        canLeaveNote.Active = bSkipNew;
    }

    IEnumerator ShowPrizes(BoxGacha.List boxGacha, BoxGachaResult result)
    {
        var letters = (result.list ?? []).Take(BoxOffer.MostAtOnce).ToList();
        yield return PlayOpenAnimation(letters.Exists(IsSpecial));
        yield return CardCutinController.Show(letters.Select(letter => letter.card_result));
        // A card's entrance gives the back key free again.
        HoldClosing(true);
        goResultRoot.Active = true;
        SePlayer.PlaySE(SeId.ShowPopup, false);
        foreach (var letter in letters)
        {
            var view = prizes.Add();
            view.Init(
                letter.card_result,
                letter.item_id,
                letter.get_count,
                letter.collection_id,
                letter is { collection_id: > 0, is_new: 1 }
            );
            view.SetSpecial(IsSpecial(letter));
        }
        yield return Wait.Seconds(FlipSeconds);
        yield return prizes.PlayItemChange();
        goMarkComplete.Active = result.is_finish != 0;

        bool IsSpecial(BoxGachaResult.List letter) => boxGacha.Master?.GetReward(letter.reward_id) is { IsSpecial: true };
    }

    IEnumerator PlayOpenAnimation(bool isRare)
    {
        SePlayer.PlaySE(SeId.GachaResultList, true);
        SetEventTriggerOnClick(eventTriggerOpening, animOpening.Stop, SeId.Select);
        try
        {
            yield return animOpening.Play(isRare ? "Open_Rare" : "Open_Normal");
        }
        finally
        {
            SePlayer.FadeSE(SeId.GachaResultList, 1, 0);
            Tween.FadeAway(animOpening.Node, FadeSeconds);
        }
    }

    IEnumerator CheckPeriod(BoxGacha.List data)
    {
        while (data.IsInPeriod)
            yield return Wait.Seconds(.5f);
        goExecuteButtonRoot.Active = false;
        buttonNext.Node.Active = false;
    }

    protected override void OnDestroy()
    {
        SePlayer.StopSE(SeId.GachaResultList);
        base.OnDestroy();
    }
}

/// <summary>The sounds of the stamp on an emptied drawer; its clip calls them.</summary>
public sealed class CompleteStamp : UIBase
{
    public void Fall() => SePlayer.PlaySE(SeId.AdvMessage, false);

    public void Land() => Sound.Manager.PlaySE("adv_se_0041", false);
}
