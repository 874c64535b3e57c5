namespace KITRA.LoginBonus;

using KITRA.Common;
using KITRA.LoginBonus.Animation;
using KITRA.LoginBonus.Character;
using KITRA.LoginBonus.Loader;
using KITRA.LoginBonus.UI;
using KITRA.Network.Response;
using VemraUtil.Animation;
using Bonus = KITRA.Network.Response.LoginBonus.List;

/// <summary>The steps that all stamp cards share: ribbons, the receive call, the card, its stamp, toasts, the tap that goes on.</summary>
public abstract class LoginBonusController<TView>
    where TView : LoginBonusView
{
    /// <summary>The sizes of plain and rich days on the cards with one row.</summary>
    const float DaySize = 152,
        RichDaySize = 196;

    public readonly Action continueAction;

    /// <summary>By the reward's number.</summary>
    protected readonly Dictionary<int, LoginBonusIcon> loginBonusIcons = [];
    protected TView view = null!;
    protected Routine? coInProcess,
        coStampProcess;
    Routine? coMessageProcess;
    bool isTouch;

    protected LoginBonusController() =>
        continueAction = () =>
        {
            isTouch = true;
            SePlayer.PlaySE(SeId.Select, false);
        };

    protected virtual Operation? PlayStamp(AnimationBase? anim) => LoginBonusIconAnimationPlayer.PlayLoginBonusGetAlreadyIn(anim);

    protected virtual void ShowStamp(AnimationBase? anim) => LoginBonusIconAnimationPlayer.SkipLoginBonusGetAlreadyIn(anim);

    /// <summary>Plays one bonus, until the player goes on.</summary>
    public IEnumerator Execute(TView card, Bonus data, CharacterSetting? setting)
    {
        Cleanup();
        if (data.reward.Length == 0)
            yield break;
        view = card;
        Setup(data);
        yield return Give(data, setting);
        yield return WaitForTouch();
        coMessageProcess?.Stop();
    }

    IEnumerator Give(Bonus data, CharacterSetting? setting)
    {
        using var still = new Hold(Off.Counters);
        LoginBonusResult? result = null;
        using (new Hold(Off.Taps))
        {
            SePlayer.PlaySE(SeId.LoginBonusStart, false);
            Start(RewardFlight.Finish());
            if (LineRootAnimation.Call_LoginWindowLineIn is { } lineIn)
                yield return lineIn();
            LoginBonusManager.Call_PrevViewInActive?.Invoke();
            yield return LoginBonusApiManager.InfoReceiveLoginBonusList(data.login_bonus_id, api =>
                result = api.Status == Status.Success ? api.response_data.login_bonus_result : null
            );
            if (setting != null)
                yield return setting.LoadCharacter(data);
        }
        if (LineRootAnimation.Call_LoginWindowLineOut is { } lineOut)
            Start(lineOut());
        view.ShowCanvases(true);
        yield return ComeIn();
        if (result != null)
            yield return Stamp(data);

        if (setting != null)
            coMessageProcess = Start(setting.MessageProcess(data.message));
        LoginBonusToast.SetRewardToast(result?.list, loginBonusIcons.GetValueOrDefault(data.get_no)?.Node);
    }

    public virtual void Cleanup()
    {
        coInProcess?.Stop();
        coStampProcess?.Stop();
        coMessageProcess?.Stop();
        // The card before this one keeps its days until the ribbons hide it.
        loginBonusIcons.Clear();
    }

    protected static Routine Start(IEnumerator routine) => LoginBonusCoroutineManager.StartCoroutineByInstance(routine);

    // Do not yield the routine itself: a skip stops it, which would also stop whoever yields it.
    protected static IEnumerator WaitFor(Routine routine)
    {
        yield return Wait.While(() => routine.IsRunning);
    }

    // ---- set-up

    protected virtual void Setup(Bonus data)
    {
        view.Node.SetLast();
        view.ShowCanvases(false);
        view.Node.Active = true;
        if (data.title_image != "")
            LoginBonusLoader.LoadTitleImage(data.TitleImage, ShowIn(view.imageTitle));
        if (data.background_image != "")
            LoginBonusLoader.LoadBackgroundImage(data.BackgroundImage, ShowIn(view.imageBg));
        if (data.background_pattern_image != "")
            LoginBonusLoader.LoadBackgroundPatternImage(data.BackgroundPatternImage, ShowPattern);
        if (data.IsBgEffectOn)
            LoginBonusEffectGenerator.Generate(data.effect_type, data.texture, view.transParentEffect);
        CreateIcons(data, [.. data.reward.OrderBy(reward => reward.reward_no)]);
        view.textTouch.Value = LocalizeManager.Get("LOGINBONUS_BUTTON_CONTINUE");
        view.touchScreenObj.Active = false;
    }

    static Action<Texture?> ShowIn(RawPicture? image)
    {
        var request = PictureRequest.Begin(image);
        return texture => request.Show(texture);
    }

    protected virtual void ShowPattern(Texture? texture)
    {
        view.imageCMSPattern.Texture = texture;
        view.imageCMSPattern.Node.Active = texture != null;
    }

    protected abstract void CreateIcons(Bonus data, Bonus.Reward[] rewards);

    protected void FillRow(Node? row, Bonus data, Bonus.Reward[] rewards)
    {
        foreach (var reward in rewards)
            AddIcon(data, reward, row, reward.IsRich ? RichDaySize : DaySize, true);
    }

    protected void FillSet(LoginBonusItemSet? set, Bonus data, Bonus.Reward[] rewards, bool isViewRewardNo)
    {
        BehaviourBase.SetActive(set, true);
        foreach (var (reward, slot) in rewards.Zip(set?.itemTransforms ?? []))
            AddIcon(data, reward, slot, slot.Width, isViewRewardNo);
    }

    void AddIcon(Bonus data, Bonus.Reward reward, Node? parent, float size, bool isViewRewardNo)
    {
        if (
            loginBonusIcons.ContainsKey(reward.reward_no)
            || LoginBonusIconGenerator.Generate(reward, data, parent, isViewRewardNo) is not { } icon
        )
            return;
        icon.Resize(size);
        loginBonusIcons[reward.reward_no] = icon;
        if (reward.IsGet && reward.reward_no != data.get_no)
            icon.ShowAsPast(ShowStamp);
    }

    // ---- the show

    protected virtual IEnumerator ComeIn() => WaitFor(coInProcess = Start(InProcess()));

    IEnumerator InProcess()
    {
        foreach (var (index, icon) in loginBonusIcons.Values.Index())
            icon.PopIn(index);
        yield return view.animInOut.In();
    }

    protected virtual IEnumerator Stamp(Bonus data) => WaitFor(coStampProcess = Start(StampProcess(data)));

    protected virtual IEnumerator StampProcess(Bonus data)
    {
        if (!loginBonusIcons.TryGetValue(data.get_no, out var today))
            yield break;
        yield return view.cat.Stamp(today.Node);
        SePlayer.PlaySE(SeId.LoginBonusStamp, false);
        yield return PlayStamp(today.anim);
    }

    IEnumerator WaitForTouch()
    {
        isTouch = false;
        UIBase.SetButtonListener(view.buttonTouch, continueAction, true);
        BackButtonManager.SetBackAction(continueAction);
        view.touchScreenObj.Active = true;
        yield return Wait.Until(() => isTouch || Input.IsTapKeyPressed && !FocusRing.TakesTapKeys);
        if (!isTouch)
            continueAction();
        BackButtonManager.DelItemBackAction(continueAction);
        view.touchScreenObj.Active = false;
    }
}
