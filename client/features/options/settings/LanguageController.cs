namespace KITRA.Option.System;

using global::System.Collections;
using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;

/// <summary>The language tab. A confirmed change restarts the game at the title.</summary>
public sealed class LanguageController : UIBase
{
    public required LanguageView view;
    LanguageId prevLangId;

    /// <summary>Puts into the settings what else is to be saved with the new language.</summary>
    public Action? WillRestart { private get; set; }

    protected override void OnEnable() => StartRoutine(Init());

    IEnumerator Init()
    {
        prevLangId = SaveData.Language;
        yield return null;
        view.Init(false);
        foreach (var language in Language.All)
            view.SetToggleListener(language.Id, Changed);
    }

    void Changed(LanguageId languageId) =>
        ModalManager.Open2ButtonM(
            LocalizeManager.Get("OPTION_LANG_MODAL_TITLE"),
            LocalizeManager.Get("OPTION_LANG_MODAL_TEXT"),
            LocalizeManager.Get("OPTION_LANG_MODAL_CLOSE"),
            () => view.ResetToggle(prevLangId),
            LocalizeManager.Get("OPTION_LANG_MODAL_OK"),
            () => StartRoutine(Restart(languageId))
        );

    IEnumerator Restart(LanguageId languageId)
    {
        WillRestart?.Invoke();
        SaveData.Instance.userData.LanguageId = languageId;
        SaveData.Instance.Save();
        yield return new UserSetConfig
        {
            post_data = { config = [new() { id = (int)ConfigTypeId.Language, value = (int)languageId }] },
        }.SendCovered();
        TitleReturn.Begin();
    }
}
