namespace KITRA.Option.Modal;

using global::System.Collections;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using DialogButton = KITRA.Modal.Button;

/// <summary>A dialog that takes a text, has its words checked and saves it.</summary>
public abstract class ModalInputBase : ReusableModal
{
    public required TextInput input;
    public required DialogButton buttonOk;

    public Action<string>? OnChange { get; set; }
    protected abstract int Limit { get; }
    protected abstract string SavedText { get; }
    protected abstract string RefusalKey { get; }
    protected virtual bool IsIntroduction => false;

    /// <summary>Saves the text; calls back only if the server has taken it.</summary>
    protected abstract IEnumerator SetApi(string text, Action onSaved);

    public override IEnumerator Open()
    {
        Node.Active = true;
        input.Limit = Limit;
        input.Accepts = letter => !char.IsSurrogate(letter);
        input.Value = SavedText;
        buttonOk.SetButtonListener(() => StartRoutine(OnOk()), false);
        return Run();
    }

    IEnumerator OnOk()
    {
        input.Deselect();
        var text = input.Value.Trim();
        if (text == SavedText || text == "" && !IsIntroduction)
        {
            closeAction();
            yield break;
        }
        if (SettingValue.IsNgWord(text))
        {
            OpenNgWordModal();
            yield break;
        }
        LoadingManager.SetSimpleLoading(true);
        var check = new SystemNgWordCheck { post_data = { word = text, is_address_check = IsIntroduction ? 1 : 0 } };
        yield return check.Send(false);
        var isSaved = false;
        // A failed call has shown its own dialog, and says nothing about the words.
        if (check.Status == Status.Success && check.response_data.ng_check.is_ok == 0)
            OpenNgWordModal();
        else if (check.Status == Status.Success)
            yield return SetApi(text, () => isSaved = true);
        LoadingManager.SetSimpleLoading(false);
        if (!isSaved)
            yield break;
        OnChange?.Invoke(SavedText);
        closeAction();
    }

    void OpenNgWordModal() =>
        ModalManager
            .Open1Button(Size.S, "", LocalizeManager.Get($"{RefusalKey}_TEXT"), LocalizeManager.Get($"{RefusalKey}_BUTTON"), null)
            ?.SetBgButtonListener(null);
}

/// <summary>Changes the player's name.</summary>
public sealed class ModalNameEdit : ModalInputBase
{
    protected override int Limit => SettingValue.UserNameCharacterLimit;
    protected override string SavedText => UserManager.GetCurrentUser()?.name ?? "";
    protected override string RefusalKey => "MODAL_NGWORD";

    protected override IEnumerator SetApi(string text, Action onSaved)
    {
        var request = new UserSetUserName { post_data = { name = text } };
        yield return request.Send(false);
        if (request.Status == Status.Success)
            onSaved();
    }
}

/// <summary>Changes the player's introduction.</summary>
public sealed class ModalIntroductionEdit : ModalInputBase
{
    public required Text textCount;

    protected override int Limit => SettingValue.UserIntroductionCharacterLimit;
    protected override string SavedText => UserManager.GetCurrentUser()?.introduction ?? "";
    protected override string RefusalKey => "OPTION_INTRODUCTION_NGWORD";
    protected override bool IsIntroduction => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        input.Changed.Add(ShowCount);
        ShowCount(SavedText);
    }

    void ShowCount(string text) => textCount.Value = LocalizeManager.Format("OPTION_INTRODUCTION_TEXTLIMIT", text.Length, Limit);

    protected override IEnumerator SetApi(string text, Action onSaved)
    {
        var request = new UserSetUserIntroduction { post_data = { introduction = text } };
        yield return request.Send(false);
        if (request.Status == Status.Success)
            onSaved();
    }
}
