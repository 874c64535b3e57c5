namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using KITRA.Network.Response;
using KITRA.Tutorial;

/// <summary>Raises a card to a chosen level for brass tokens.</summary>
public sealed class ContactsLevelUpModal : ContactsDialog
{
    public required CardLUI cardL;
    public required Text cardNameText,
        levelBeforeText,
        levelAfterText;
    public required Button levelupBtn,
        maxBtn;
    public required ButtonExtention plusBtn,
        minusBtn;
    public required SinList sins;
    public required PriceView price;
    public required ClipPlayer cardAnim;
    ContactsModalUI modalUI = null!;
    AnyCard card = null!;
    CardLv? cardLv;
    Action? reloadAction;
    int level;

    /// <summary>Tokens for 100 experience.</summary>
    static int ExpUpSc => ServerSettingManager.Get(ServerSettingType.ExpUpSc)?.value ?? 0;
    int NeedExp =>
        card.NextNeedExp
        + Enumerable
            .Range(card.Level + 1, level - card.Level - 1)
            .Sum(lv => ResponseCache.MetaGetData!.GetMasterCardLvFromLv(lv)?.need_exp ?? 0);

    public void Init(ContactsModalUI modal)
    {
        modalUI = modal;
        levelupBtn.OnTap(SeId.DecideSmall, () => Work(LevelUpProc()));
        SetButtonListener(maxBtn, () => Choose(card.MaxLevel));
        SetStepListeners(plusBtn, LevelPlus, LevelPlus);
        SetStepListeners(minusBtn, LevelMinus, LevelMinus);
    }

    /// <summary><paramref name="id"/> is that of the player's copy, which must be below its cap.</summary>
    public void Set(int id, bool isChara, Action reloadAction, CardLv cardLv)
    {
        card = AnyCard.OwnedById(id, isChara)!;
        this.reloadAction = reloadAction;
        this.cardLv = cardLv;
        card.ShowIn(cardL);
        cardNameText.Value = $"{card.Face.Name} {card.CharaSuffix}".TrimEnd();
        levelBeforeText.Value = Words.Level(card.Level);
        sins.Show(card.Params);
        level = card.Level + 1;
        ShowTarget();
    }

    void LevelPlus() => Choose(level + 1);

    void LevelMinus() => Choose(level - 1);

    void Choose(int wanted)
    {
        wanted = Math.Clamp(wanted, card.Level + 1, card.MaxLevel);
        if (IsBusy || wanted == level)
            return;
        level = wanted;
        SePlayer.PlaySE(SeId.NumberCount, false);
        ShowTarget();
    }

    void ShowTarget()
    {
        levelAfterText.Value = Words.Level(level);
        sins.ShowAfter(TargetParams());
        price.SetMoney((int)Math.Max(0, ((long)NeedExp * ExpUpSc + 99) / 100));
        SetStepper(minusBtn, level > card.Level + 1);
        SetStepper(plusBtn, level < card.MaxLevel);
        SetButtonInteractable(maxBtn, level < card.MaxLevel);
    }

    static void SetStepper(ButtonExtention button, bool canStep)
    {
        button.Interactable = canStep;
        button.Node.Need<Group>().Alpha = canStep ? 1 : .4f;
    }

    SinValues TargetParams() =>
        cardLv?.Get(level) is { } row
            ? new(
                row.param_pride,
                row.param_greed,
                row.param_envy,
                row.param_wrath,
                row.param_lust,
                row.param_glutony,
                row.param_sloth
            )
            : default;

    IEnumerator LevelUpProc()
    {
        if (price.Shortfall > 0)
        {
            yield return modalUI.VirtualCurrency(price.Shortfall);
            yield break;
        }
        price.IsPaid = true;
        var call = ContactsApiManager.CardUpLv(card.CardId, level - card.Level, PriceView.Owned, price.Amount, NeedExp, ExpUpSc);
        yield return call;
        price.IsPaid = call.Result<bool>();
        if (!price.IsPaid || !this.Exists())
            yield break;

        // The list's lesson tells how to do this.
        if (TutorialManager.IsTutorial(TutorialType.Contact, TutorialStep.Start))
            TutorialManager.SetTutorialStep(TutorialType.Contact, TutorialStep.EndIntroTutorial, true);
        modalUI.HeaderBtnAble(false);
        modalUI.RefreshHeaders();
        SePlayer.PlaySE(SeId.LevelUp, false);
        sins.Show(TargetParams(), isGrowth: true);
        yield return TapToSkip.Play(cardAnim, "LevelUp_Card");
        reloadAction?.Invoke();
        yield return CloseProc();
    }
}
