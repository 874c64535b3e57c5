namespace KITRA.SceneTitle;

using KITRA.App;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Option.System;

/// <summary>Chooses the language. A choice holds at once and closes the dialog.</summary>
public sealed class ModalLanguage : ModalBase
{
    [Runtime]
    public Action? OnChanged;
    public required LanguageView view;
    LanguageId chosen;
    bool bSetBackAction,
        isClosing;

    public IEnumerator Open(bool bSameSelectEnable, bool bSetBackAction)
    {
        this.bSetBackAction = bSetBackAction;
        yield return null;
        view.Init(bSameSelectEnable);
        // There lies the button that has just agreed to the terms: whoever clicks on keeps the language.
        view.Of(SaveData.Language)?.Node.Parent?.SetLast();
        foreach (var language in Language.All)
            view.SetToggleListener(language.Id, Changed);
        if (bSetBackAction)
            BackButtonManager.SetBackAction(OnBackButton);
        yield return base.Open();
        if (view.Of(SaveData.Language) is { } present)
            FocusRing.StartAt(present.Node);
    }

    /// <summary>The language that was on before reports as well, just before the new one: the last word counts.</summary>
    void Changed(LanguageId languageId)
    {
        chosen = languageId;
        if (isClosing)
            return;
        isClosing = true;
        StartRoutine(Rescue.Need(Choose()));
    }

    IEnumerator Choose()
    {
        yield return null;
        SaveData.Instance.userData.LanguageId = chosen;
        SaveData.Instance.Save();
        new UserSetConfig { post_data = { config = [new() { id = (int)ConfigTypeId.Language, value = (int)chosen }] } }.Send(
            false
        );
        OnChanged?.Invoke();
        yield return Close();
    }

    void OnBackButton() => Changed(SaveData.Language);

    public override IEnumerator Close()
    {
        if (bSetBackAction)
            BackButtonManager.DelItemBackAction(OnBackButton);
        yield return base.Close();
        Node.Destroy();
    }
}
