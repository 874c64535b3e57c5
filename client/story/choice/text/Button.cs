using System.Globalization;
using Engine;
using KITRA.Common;
using KITRA.Data;
using VemraUtil.Animation;
using Hub = KITRA.Util.Ad.Event.Manager;

namespace KITRA.Adv.Select.Text;

/// <summary>One answer as a button.</summary>
public sealed class Button : UIBase
{
    public AnimationInOut? anmInOut;
    public Toggle? toggle;
    public Engine.Text? textSelect,
        textMoney;
    public Node? goCost,
        goPrice,
        goUnselect,
        goSelect,
        goMarkDone,
        goGlow;
    public ClipPlayer? stub;

    public Action<Button>? OnClick { get; set; }
    public Data? Data { get; private set; }
    public Color TextColor
    {
        get => textSelect?.Color ?? Color.White;
        set => SetColor(textSelect, value);
    }

    public void Init(Data data, Color colorSelected)
    {
        Data = data;
        anmInOut?.SetAnimationName("Bar_In", "Bar_Out");
        var text = MessageUtility.ReplaceSpace(data.ShownText);
        if (text == "")
            Hub.CrashlyticsLogException(
                new InvalidDataException(
                    $"[Select.Text.Button.Init] text is null. originalText={data.cmd.Text}, lang={SaveData.Language}"
                )
            );
        SetText(textSelect, text);
        SetActive(goCost, data.IsPurchase);
        SetActive(goPrice, !data.IsPaid);
        SetActive(goMarkDone, data.IsPaid);
        SetText(textMoney, data.PurchaseCost.ToString("#,0", CultureInfo.InvariantCulture));
        if (data.IsSelected)
            TextColor = colorSelected;
        SetActive(goUnselect, !data.IsSelected);
        SetActive(goSelect, data.IsSelected);
        SetToggleListener();
    }

    /// <summary>Makes the button ready for one tap.</summary>
    public void SetToggleListener()
    {
        toggle?.SetSilently(false);
        SetActive(goGlow, false);
        SetToggleListener(toggle, OnClickToggle);
    }

    public void RemoveToggleListener() => SetToggleListener(toggle, null);

    void OnClickToggle(bool isOn)
    {
        if (!isOn)
            return;
        RemoveToggleListener();
        SetActive(goGlow, true);
        OnClick?.Invoke(this);
    }

    /// <summary>A price that has just been paid tears off; the answers not taken step back.</summary>
    public void ShowResult(bool isTaken)
    {
        if (!isTaken)
            Tween.Fade(Node, .45f, .2f);
        else if (goPrice is { ActiveInTree: true })
            stub?.Play();
    }

    public void In(Action? action)
    {
        if (anmInOut != null)
            anmInOut.In(action);
        else
            action?.Invoke();
    }

    public void Out(Action? action)
    {
        if (anmInOut != null)
            anmInOut.Out(action);
        else
            action?.Invoke();
    }
}
