namespace KITRA.ScenePrologue;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using VemraUtil;
using DialogKeys = global::Common.Modal.DialogKeys;

/// <summary>Asks a new player for name and birthday, and removes itself once the server has stored them.</summary>
public sealed class NameEdit : UIBase
{
    /// <summary>A leap year, so that February has its 29th.</summary>
    const int BirthYear = 2000,
        LongestMonth = 31;
    const float CelebrationSeconds = 1.8f,
        FadeSeconds = .3f;

    public required Text textMessage,
        textNameTitle,
        textMonthTitle,
        textDaysTitle,
        textPoster,
        textCount;
    public required KITRA.Modal.Button buttonOk;
    public required SoftwareKeyboard keyboard;
    public required ClipPlayer clips;
    public required Node form,
        flames,
        celebration;
    public required TextInput inputFieldName;
    public required Dropdown dropdownMonth,
        dropdownDays;

    bool HasBirthday => dropdownMonth.Value > 0 && dropdownDays.Value > 0;

    protected override void OnCreate()
    {
        base.OnCreate();
        VemraUtil.Scene.SceneManager.SetCanvasCamera(Node, true);
        buttonOk.Init(LocalizeManager.Get("TITLE_NAME_OK"), OnOk, false);
        LetEnterPress(buttonOk);
        inputFieldName.Limit = SettingValue.UserNameCharacterLimit;
        inputFieldName.Accepts = letter => !char.IsSurrogate(letter);
        inputFieldName.Value = LocalizeManager.Get("TITLE_NAME_DEFAULT");
        inputFieldName.Changed.Add(ShowName);
        ShowName(inputFieldName.Value);
        TypeName();
        dropdownMonth.SetEntries(BlankAndNumbers(12));
        dropdownMonth.Changed.Add(OnChangeMonth);
        dropdownDays.SetEntries(BlankAndNumbers(LongestMonth));
        dropdownDays.Changed.Add(_ => OnChangeDate());
        if (!keyboard.Exists())
            return;
        keyboard.inputField = inputFieldName;
        keyboard.transMoveRoots.Add(form);
    }

    void ShowName(string name)
    {
        textPoster.Value = name;
        textCount.Value = LocalizeManager.Format("OPTION_INTRODUCTION_TEXTLIMIT", name.Length, inputFieldName.Limit);
    }

    static IEnumerable<string> BlankAndNumbers(int last) => Enumerable.Range(1, last).Select(number => $"{number}").Prepend("");

    /// <summary>The day may be chosen first.</summary>
    void OnChangeMonth(int month)
    {
        dropdownDays.SetEntries(BlankAndNumbers(month == 0 ? LongestMonth : DateTime.DaysInMonth(BirthYear, month)));
        OnChangeDate();
    }

    void OnChangeDate()
    {
        SePlayer.PlaySE(SeId.Select, false);
        flames.Active = HasBirthday;
    }

    void OnOk()
    {
        // The server takes no blank name either.
        if (string.IsNullOrWhiteSpace(inputFieldName.Value))
            Tell("TITLE_NAME_NONAME_TEXT", "TITLE_NAME_NONAME_OK", TypeName);
        else if (!HasBirthday)
            Tell("TITLE_NAME_NOBIRTH_TEXT", "TITLE_NAME_NOBIRTH_OK", OpenMissing);
        else if (SettingValue.IsNgWord(inputFieldName.Value))
            TellForbidden();
        else
            StartRoutine(Confirm());
    }

    /// <summary>Opens the month or the day, whichever is still to be chosen.</summary>
    void OpenMissing() => (dropdownMonth.Value == 0 ? dropdownMonth : dropdownDays).Open();

    void TellForbidden() => Tell("MODAL_NGWORD_TEXT", "MODAL_NGWORD_BUTTON", TypeName);

    void TypeName() => StartRoutine(DialogKeys.GiveCaret(Node));

    static void Tell(string textKey, string buttonKey, Action? onPressed = null) =>
        ModalManager
            .Open1Button(Size.S, "", LocalizeManager.Get(textKey), LocalizeManager.Get(buttonKey), onPressed)
            ?.SetBgButtonListener(null);

    IEnumerator Confirm()
    {
        var answer = ModalManager.Ask(
            Size.S,
            "",
            LocalizeManager.Format(
                "TITLE_NAME_CONFIRM_TEXT",
                inputFieldName.Value,
                LocalizeManager.Format($"BIRTHDAY_{dropdownMonth.Value}", dropdownDays.Value)
            ),
            LocalizeManager.Get("TITLE_NAME_CONFIRM_CANCEL"),
            LocalizeManager.Get("TITLE_NAME_CONFIRM_OK")
        );
        yield return answer;
        if (!answer.Result<bool>())
            yield break;

        LoadingManager.SetSimpleLoading(true, bProgress: true);
        LoadingManager.SetProgressMax(2);
        var save = Save(inputFieldName.Value, new DateTime(BirthYear, dropdownMonth.Value, dropdownDays.Value));
        yield return save;
        LoadingManager.SetSimpleLoading(false);
        if (!save.Result<bool>())
            yield break;
        celebration.Active = true;
        clips.Play("Saved");
        yield return Wait.Seconds(CelebrationSeconds);
        // The first story fades in.
        yield return UI.Fade.Out(FadeSeconds);
        Node.Destroy();
    }

    /// <summary>True once the server has both. A call that failed has shown its own message.</summary>
    IEnumerator Save(string name, DateTime birthday)
    {
        ShowProgress(0, "LOADING_TEXT_NGWORDCHECK");
        var check = new SystemNgWordCheck { post_data = { word = name } };
        yield return check.Send(QueueType.Sync);
        if (check.Status != Status.Success || check.response_data.ng_check.is_ok == 0)
        {
            if (check.Status == Status.Success)
                TellForbidden();
            yield return Outcome.False;
            yield break;
        }
        ShowProgress(1, "LOADING_TEXT_SETUSERNAME");
        var call = new UserSetUserName { post_data = { name = name, birthday = birthday.ToDateText() } };
        yield return call.Send(QueueType.Sync);
        LoadingManager.SetProgressCurrent(2);
        yield return call.Status == Status.Success ? Outcome.True : Outcome.False;
    }

    static void ShowProgress(int done, string captionKey)
    {
        LoadingManager.SetProgressCurrent(done);
        LoadingManager.SetProgressText(LocalizeManager.Get(captionKey));
    }
}
