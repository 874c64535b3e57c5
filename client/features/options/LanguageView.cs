namespace KITRA.Option.System;

using KITRA.Common;

/// <summary>The languages to choose from, each written in its own.</summary>
public sealed class LanguageView : UIBase
{
    public required Text textGuide;
    public Text? textTitle,
        textEnGuide,
        textJpGuide,
        textCTGuide,
        textKrGuide;
    public required SystemToggle toggleEn,
        toggleJp,
        toggleCt,
        toggleKr;

    /// <summary>A tap on the present language counts as a choice too.</summary>
    bool bSameSelectEnable;

    protected override void OnCreate()
    {
        SetText(textTitle, LocalizeManager.Get("OPTION_LANG_TITLE"));
        textGuide.Value = LocalizeManager.Get("OPTION_LANG_DETAIL");
        SetText(textEnGuide, LocalizeManager.Get("OPTION_LANG_EN_GUIDE"));
        SetText(textJpGuide, LocalizeManager.Get("OPTION_LANG_JP_GUIDE"));
        SetText(textCTGuide, LocalizeManager.Get("OPTION_LANG_CHINESETRADITIONAL_GUIDE"));
        SetText(textKrGuide, LocalizeManager.Get("OPTION_LANG_KOREAN_GUIDE"));
        Label(toggleEn, "OPTION_LANG_EN", true);
        Label(toggleJp, "OPTION_LANG_JP", true);
        Label(toggleCt, "OPTION_LANG_CHINESETRADITIONAL", SettingValue.IsLanguage_ChineseTraditional);
        Label(toggleKr, "OPTION_LANG_KOREAN", SettingValue.IsLanguage_Korean);
    }

    static void Label(SystemToggle? toggle, string key, bool isOffered)
    {
        if (!toggle.Exists())
            return;
        if (isOffered)
            SetText(toggle.textTabName, LocalizeManager.Get(key));
        else
            SetActive(toggle.Node.Parent, false);
    }

    public SystemToggle? Of(LanguageId language) =>
        language switch
        {
            LanguageId.Japanese => toggleJp,
            LanguageId.English => toggleEn,
            LanguageId.ChineseTraditional => toggleCt,
            LanguageId.Korean => toggleKr,
            _ => null,
        };

    public void Init(bool bSameEnable)
    {
        bSameSelectEnable = bSameEnable;
        Choose(SaveData.Language, true);
    }

    /// <summary>Selects the saved language again.</summary>
    public void ResetToggle(LanguageId prevLangId) => Choose(prevLangId, false);

    void Choose(LanguageId language, bool bImmediate)
    {
        if (Of(language) is not { } toggle || !toggle.Exists())
            return;
        toggle.SetOn(true, bImmediate);
        if (!bSameSelectEnable)
            toggle.SetInteractable(false);
    }

    public void SetToggleListener(LanguageId languageId, Action<LanguageId> OnChanged)
    {
        if ((Of(languageId) ?? toggleEn) is not { } toggle || !toggle.Exists())
            return;
        toggle.OnToggleChange = value =>
        {
            toggle.SetInteractable(!value);
            if (value || bSameSelectEnable)
                OnChanged(languageId);
        };
    }
}
