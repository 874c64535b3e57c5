namespace KITRA.Modal;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using VemraUtil.Pf;
using VemraUtil.Scene;
using TakeoverStatus = KITRA.Network.Response.TakeoverStatus;

/// <summary>Lets the player choose which progress stays on this device: its own or that behind the code.</summary>
public sealed class ModalTakeover : ModalBase
{
    public required TakeoverItem selectBarPrefab;
    public required Text textTitle;
    public required Button buttonCancel;

    protected override void OnCreate()
    {
        base.OnCreate();
        selectBarPrefab.Node.Active = false;
        textTitle.Value = LocalizeManager.Get("TITLE_INHERIT_MISSMATCH_TITLE");
        buttonCancel.Init(LocalizeManager.Get("TITLE_INHERIT_MISSMATCH_CANCEL"), CloseAction);
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(CloseAction);

    void CloseAction() => StartRoutine(Close());

    /// <param name="leaveOwn">What comes before this device's own progress is given up; its outcome is true if the player goes on.</param>
    public void Init(
        TakeoverStatus takeoverStatus,
        TakeoverType takeoverType,
        string code,
        string pass,
        Func<IEnumerator> leaveOwn
    ) => Init(takeoverStatus, () => LeaveOwn(leaveOwn(), () => TakeOver(takeoverType, code, pass, CloseAction)));

    static IEnumerator LeaveOwn(IEnumerator farewell, Func<IEnumerator> takeOver)
    {
        yield return farewell;
        if (farewell.Result<bool>())
            yield return takeOver();
    }

    /// <param name="takeoverStatus">When both were played.</param>
    /// <param name="takeOver">Brings the other progress here.</param>
    public void Init(TakeoverStatus takeoverStatus, Func<IEnumerator> takeOver)
    {
        if (takeoverStatus.my_login is { first: not "" } mine)
            MakeItem("TITLE_INHERIT_MISSMATCH_CURRENT", mine.First, mine.Last, CloseAction);
        if (takeoverStatus.other_login is { first: not "" } other)
            MakeItem("TITLE_INHERIT_MISSMATCH_BACKUP", other.First, other.Last, () => StartRoutine(takeOver()));
    }

    void MakeItem(string labels, DateTime firstLogin, DateTime lastLogin, Action onSelect)
    {
        if (Instantiate(selectBarPrefab, selectBarPrefab.Node.Parent) is not { } item)
            return;
        item.textTitle.Value = LocalizeManager.Get(labels + "_TITLE");
        item.textFirstLogin.Value = TimeText.Fill("TITLE_INHERIT_MISSMATCH_FIRSTLOGIN", firstLogin);
        item.textLastLogin.Value = TimeText.Fill("TITLE_INHERIT_MISSMATCH_LASTLOGIN", lastLogin);
        item.buttonSelect.Init(LocalizeManager.Get(labels + "_BUTTON"), onSelect, false);
        SetActive(item, true);
    }

    public override IEnumerator Close()
    {
        yield return base.Close();
        Node.Destroy();
    }

    /// <summary>Takes the other progress over: then the game starts anew with it. On a failure this device keeps its own.</summary>
    public static IEnumerator TakeOver(TakeoverType takeoverType, string code, string pass, Action? onFailed)
    {
        LoadingManager.SetSimpleLoading(true);
        var api = new UserInputTakeoverCode
        {
            post_data =
            {
                platform_id = (int)PlatformId.Android,
                takeover_code = code,
                takeover_type = (int)takeoverType,
                password = pass,
                term_id = ZorPlugin.TermId,
                user_config = [new() { id = (int)ConfigTypeId.Language, value = (int)SaveData.Language }],
            },
        };
        yield return api.Send(false);
        LoadingManager.SetSimpleLoading(false);
        if (api.response_data.takeover_user.id != 0)
        {
            StartOver();
            yield break;
        }
        var dialog = ModalManager.Open1Button(
            Size.S,
            "",
            LocalizeManager.Get("TITLE_INHERIT_INHERITFAILED_TEXT"),
            LocalizeManager.Get("TITLE_INHERIT_INHERITFAILED_CLOSE"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
        onFailed?.Invoke();
    }

    /// <summary>Begins with the account that has come. Of what this device has kept only the player's settings still hold.</summary>
    public static void StartOver()
    {
        var settings = SaveData.Instance.userData;
        // News about the account that was here.
        settings.IsFirstVictoryNews = false;
        settings.HomeLastPageNo = 0;
        SaveData.DeleteData();
        SaveData.Instance.userData = settings;
        SaveData.Instance.Save();
        Stores.ExpectAnotherPlayer();
        TitleReturn.Begin();
    }
}

/// <summary>One progress to choose.</summary>
public sealed class TakeoverItem : UIBase
{
    public required Button buttonSelect;
    public required Text textTitle,
        textFirstLogin,
        textLastLogin;
}
