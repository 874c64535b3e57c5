namespace KITRA.SceneTitle;

using KITRA.Modal;

/// <summary>A menu that its opener fills with buttons: support, and ways to bring an account over.</summary>
public sealed class ModalSupport : ModalBase
{
    /// <summary>Half a button shows that there are more.</summary>
    const float HighestList = 352;

    public required SupportButton buttonPrefab;
    public required KITRA.Modal.Button buttonOk,
        buttonHelp;
    public required Text textComment;
    public required ScrollView scroll;

    /// <summary>Also what the back key does.</summary>
    Action? closeAction;
    readonly Dictionary<Text, string> cachedTexts = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        textComment.Node.Active = false;
        buttonHelp.Node.Active = false;
    }

    protected override void OnEnable() => IgnoreBackKey();

    /// <summary>Until there is something to close the key does nothing, instead of reaching what lies below.</summary>
    void IgnoreBackKey() => BackButtonManager.SetBackAction(IgnoreBackKey);

    protected override void OnDisable()
    {
        if (closeAction != null)
            BackButtonManager.DelItemBackAction(closeAction);
    }

    public void AddButton(string key, Action action)
    {
        if (AddNamed(LocalizeManager.Get(key), action) is { } button)
            Remember(button.text, key);
    }

    public SupportButton? AddNamed(string text, Action action)
    {
        var button = Add();
        button?.Init(text, action, 0, false);
        return button;
    }

    /// <summary>Only the services that accounts can be taken over from.</summary>
    public void AddSnsButton(TakeoverType type, Action action)
    {
        var key = type switch
        {
            TakeoverType.Facebook => "TITLE_INHERIT_FACEBOOK",
            TakeoverType.SignInWithApple => "TITLE_INHERIT_APPLE",
            _ => null,
        };
        if (key == null || Add() is not { } button)
            return;
        button.Init(
            LocalizeManager.Get(key),
            action,
            type,
            ResponseCache.UserLogin?.takeover.GetCodeByType(type) is { Length: > 0 }
        );
    }

    SupportButton? Add()
    {
        var button = Instantiate(buttonPrefab, buttonPrefab.Node.Parent);
        SetActive(button, true);
        scroll.Node.Size = scroll.Node.Size with { Y = Math.Min(scroll.Content!.Height, HighestList) };
        return button;
    }

    public void SetOk(string key, Action action)
    {
        buttonOk.Node.Active = true;
        buttonOk.Init(LocalizeManager.Get(key), action);
        Remember(buttonOk.Text, key);
        closeAction = action;
        BackButtonManager.SetBackAction(action);
    }

    public void SetCancelBg(Action action) => buttonBg?.SetButtonListener(action);

    /// <summary>Explains what is needed to bring an account over.</summary>
    public void SetInherit()
    {
        textComment.Node.Active = true;
        textComment.Value = LocalizeManager.Get(
            App.TransferFiles.AreNeeded ? "TITLE_INHERIT_COMMENT_FILE" : "TITLE_INHERIT_COMMENT"
        );
        buttonHelp.Node.Active = true;
        buttonHelp.SetButtonListener(() => Pages.Open(ServerSettingType.TakeoverUrl), false);
    }

    void Remember(Text? label, string key)
    {
        if (label.Exists())
            cachedTexts[label] = key;
    }

    public void ResetText()
    {
        foreach (var (label, key) in cachedTexts)
            SetText(label, LocalizeManager.Get(key));
    }

    public override IEnumerator Close()
    {
        yield return base.Close();
        Node.Destroy();
    }
}

/// <summary>A button of the menu, with the mark of a service if it stands for one.</summary>
public sealed class SupportButton : UI.TextButton
{
    public required Node goFacebook,
        goCooperation;
    public required Text textCooperation;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var mark in new[] { goFacebook, goCooperation })
            SetActive(mark, false);
        textCooperation.Value = LocalizeManager.Get("OPTION_INHERIT_DONE");
    }

    public void Init(string buttonText, Action action, TakeoverType takeoverType, bool bSet)
    {
        Init(buttonText, action);
        if (takeoverType == TakeoverType.Facebook)
            goFacebook.Active = true;
        if (bSet)
            goCooperation.Active = true;
    }
}
