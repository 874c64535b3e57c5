namespace KITRA.LoginBonus;

using KITRA.LoginBonus.Character;
using KITRA.LoginBonus.Message;
using KITRA.LoginBonus.UI;
using Bonus = KITRA.Network.Response.LoginBonus.List;

/// <summary>Hosts the routines of the stamp cards, which outlive the view that started them.</summary>
public sealed class LoginBonusCoroutineManager : BehaviourSingleton<LoginBonusCoroutineManager>;

/// <summary>Plays one bonus at a time on a copy of the view of its kind.</summary>
public sealed class LoginBonusManager : BehaviourBase
{
    public required LoginBonusNormalView normalView;
    public required LoginBonusPeriodSpecialView periodSpecialView;
    public required LoginBonusDaySpecialView daySpecialView;
    public required LoginBonusVipView vipView;
    public required Character.CharacterManager characterManager;

    readonly LoginBonusNormalController normalLoginBonusController = new();
    readonly LoginBonusPeriodSpecialController periodSpecialLoginBonusController = new();
    readonly LoginBonusDaySpecialController daySpecialLoginBonusController = new();
    readonly LoginBonusVipController vipLoginBonusController = new();
    readonly Queue<Node> viewCaches = [];
    Action? contAction;

    /// <summary>A controller calls it once the lines hide the screen.</summary>
    public static Action? Call_PrevViewInActive { get; private set; }

    protected override void OnCreate()
    {
        Call_PrevViewInActive = PrevViewInActive;
        Node.RemoveParticlesInChilren();
    }

    protected override void OnDestroy()
    {
        if (contAction != null && BackButtonManager.IsExistInstance)
            BackButtonManager.DelItemBackAction(contAction);
        Call_PrevViewInActive = null;
        base.OnDestroy();
    }

    public IEnumerator ExecuteNormalLoginBonus(Bonus data) => Play(normalView, normalLoginBonusController, data);

    public IEnumerator ExecutePeriodSpecialLoginBonus(Bonus data) =>
        Play(periodSpecialView, periodSpecialLoginBonusController, data);

    public IEnumerator ExecuteDaySpecialLoginBonus(Bonus data) => Play(daySpecialView, daySpecialLoginBonusController, data);

    public IEnumerator ExecuteVipLoginBonus(Bonus data) => Play(vipView, vipLoginBonusController, data);

    /// <summary>The birthday's gift has no card.</summary>
    public static IEnumerator ExecuteUserBirthDayLoingBonus(Bonus data) =>
        LoginBonusApiManager.InfoReceiveLoginBonusList(data.login_bonus_id, null);

    IEnumerator Play<TView>(TView? template, LoginBonusController<TView> controller, Bonus data)
        where TView : LoginBonusView
    {
        if (Instantiate(template, template?.Node.Parent) is not { } view)
            yield break;
        viewCaches.Enqueue(view.Node);
        contAction = controller.continueAction;
        yield return controller.Execute(view, data, CreateSetting(view, data));
    }

    /// <summary>Null for the kinds of card on which nobody speaks.</summary>
    CharacterSetting? CreateSetting(LoginBonusView view, Bonus data)
    {
        if (view.messageBox is not { } box)
            return null;
        var dressup = DressupSetManager.GetData(data.character_id);
        if (dressup == null)
        {
            dressup = DressupSetManager.GetData(DressupSetManager.HomeSettingCharaID);
            data.costume_id = 0;
        }
        var setting = new CharacterSetting(dressup, characterManager, new MessageController(box), data.is_character_valid != 0);
        setting.messageController.SetMessageBoxName(setting.characterName, setting.CharacterId);
        return setting;
    }

    /// <summary>Hides home and all that the earlier cards left on the screen.</summary>
    public void PrevViewInActive()
    {
        SceneLoginBonus.SceneLoginBonus.option.isInActiveHomeUI = true;
        foreach (var view in viewCaches.SkipLast(1))
            SetActive(view, false);
        characterManager.UnloadCharacter();
    }

    public void Cleanup()
    {
        normalLoginBonusController.Cleanup();
        periodSpecialLoginBonusController.Cleanup();
        daySpecialLoginBonusController.Cleanup();
        vipLoginBonusController.Cleanup();
        while (viewCaches.TryDequeue(out var view))
            view.Destroy();
        characterManager.UnloadCharacter();
    }
}
