/*
 * Shows one answer with its price, tick and glow, and reports a tap through OnClick. Init fills it
 * from a Data and arms the toggle; a tap disarms it before OnClick runs, so each arming yields one
 * report at most. The owner then either calls SetToggleListener to offer the answer again or
 * ShowResult to display the outcome.
 */
namespace KITRA.Adv.Select.Text;

using System.Globalization;
using KITRA.Common;
using VemraUtil.Animation;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>One answer as a button.</summary>
public sealed class Button : UIBase
{
    /// <summary>How far the words move aside for the tick of an answer given before.</summary>
    const float RoomForTick = 10;

    public required AnimationInOut anmInOut;
    public required Toggle toggle;
    public required Engine.Text textSelect,
        textMoney;
    public required Node goCost,
        goPrice,
        goUnselect,
        goSelect,
        goMarkDone,
        goGlow;
    public required ClipPlayer stub;

    public Action<Button>? OnClick { get; set; }
    public Data? Data { get; private set; }
    public Color TextColor
    {
        get => textSelect.Color;
        set => textSelect.Color = value;
    }

    public void Init(Data data, Color colorSelected)
    {
        Data = data;
        anmInOut.SetAnimationName("Bar_In", "Bar_Out");
        var text = MessageUtility.ReplaceSpace(data.ShownText);
        // An empty text is only reported; the button still appears and can be taken.
        if (text == "")
            Hub.CrashlyticsLogException(
                new InvalidDataException(
                    $"[Select.Text.Button.Init] text is null. originalText={data.cmd.Text}, lang={SaveData.Language}"
                )
            );
        textSelect.Value = text;
        // A priced answer paid for earlier keeps its cost area but shows the done mark in place of
        // the price.
        goCost.Active = data.IsPurchase;
        goPrice.Active = !data.IsPaid;
        goMarkDone.Active = data.IsPaid;
        // The invariant culture keeps the comma on every device: 1500 becomes "1,500".
        textMoney.Value = data.PurchaseCost.ToString("#,0", CultureInfo.InvariantCulture);
        if (data.IsSelected)
        {
            TextColor = colorSelected;
            textSelect.Node.Shift = new(RoomForTick, 0);
        }
        goUnselect.Active = !data.IsSelected;
        goSelect.Active = data.IsSelected;
        SetToggleListener();
    }

    /// <summary>Makes the button ready for one tap.</summary>
    public void SetToggleListener()
    {
        // Switched off before the listener is attached, so that the reset is not taken for a tap.
        toggle.SetSilently(false);
        goGlow.Active = false;
        SetToggleListener(toggle, OnClickToggle);
    }

    public void RemoveToggleListener() => SetToggleListener(toggle, null);

    void OnClickToggle(bool isOn)
    {
        // Only switching on counts as a tap.
        if (!isOn)
            return;
        RemoveToggleListener();
        goGlow.Active = true;
        OnClick?.Invoke(this);
    }

    /// <summary>A price that has just been paid tears off; the answers not taken step back.</summary>
    public void ShowResult(bool isTaken)
    {
        // An answer that was paid for earlier has had its price hidden by Init, so nothing tears
        // off again.
        if (!isTaken)
            Tween.Fade(Node, .45f, .2f);
        else if (goPrice is { ActiveInTree: true })
            stub.Play();
    }

    public void In(Action? action) => anmInOut.In(action);

    public void Out(Action? action) => anmInOut.Out(action);
}
