namespace KITRA.SceneWeekQuest;

using global::Common.Modal;
using KITRA.Modal;
using Button = Engine.Button;

/// <summary>A dialog of the weekly quest. It lies under the header, whose counters stay sharp and usable.</summary>
public abstract class WeekDialog : ClosableModal
{
    public required BlurBelow blurBelow;

    public static T Make<T>(string template, Node parent)
        where T : WeekDialog => Templates.Make(template, parent)!.Get<T>()!;

    /// <summary>Does nothing for a dialog that has gone already.</summary>
    public void CloseImmediate() => Node.Destroy();

    protected override IEnumerator? BeforeLeaving()
    {
        blurBelow.Enabled = false;
        return null;
    }

    /// <summary>Binds a button that does nothing once the dialog is closing.</summary>
    protected void Bind(Button? button, Action action) => SetButtonListener(button, () =>
        {
            if (!IsFinished)
                action();
        });

    protected static string Price(int gems, bool isTooDear) => isTooDear ? $"<color=#ec0401>{gems:#,0}</color>" : $"{gems:#,0}";
}

/// <summary>A dialog in which two arrows choose an amount from 1 up.</summary>
public abstract class AmountDialog : WeekDialog
{
    public required Button buttonArrowL,
        buttonArrowR,
        buttonPlay;
    public required Text textAmount;

    protected int Amount { get; private set; } = 1;

    /// <summary>May be 0: the amount then stays at 1, and its price shows why it cannot be had.</summary>
    protected int MaxAmount { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Bind(buttonArrowL, () => Step(-1));
        Bind(buttonArrowR, () => Step(1));
        Bind(buttonPlay, OnTapPlay);
    }

    protected abstract void ShowPrices();

    protected abstract void OnTapPlay();

    protected void ShowAmount()
    {
        SetButtonInteractable(buttonArrowL, Amount > 1);
        SetButtonInteractable(buttonArrowR, Amount < MaxAmount);
        textAmount.Value = $"{Amount:#,0}";
        ShowPrices();
    }

    void Step(int by)
    {
        SePlayer.PlaySE(SeId.Select, false);
        Amount = Math.Max(1, Amount + by);
        ShowAmount();
    }
}
