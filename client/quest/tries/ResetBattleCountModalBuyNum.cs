namespace KITRA.SceneQuest.UI;

/// <summary>Chooses how many lots of tries to buy; a held button repeats.</summary>
public sealed class ResetBattleCountModalBuyNum : UIBase
{
    /// <summary>The server sells no more in one call.</summary>
    const int MostLots = 100;

    public required Text textNum;
    public required ButtonExtention buttonMinus,
        buttonPlus;
    Action? onChangeBuyNum;
    int addNum,
        most;

    public int CurrentCount { get; private set; } = 1;

    public void Init(int triesPerLot, int mostLots, Action onChange)
    {
        addNum = triesPerLot;
        most = Math.Min(mostLots, MostLots);
        onChangeBuyNum = onChange;
        Bind(buttonMinus, OnPressMinus);
        Bind(buttonPlus, OnPressPlus);
        UpdateView();
    }

    void Bind(ButtonExtention? button, Action onPress)
    {
        SetButtonOnPressInitListener(button, onPress);
        SetButtonRepeatListener(button, onPress);
    }

    void OnPressMinus() => Step(-1);

    void OnPressPlus() => Step(1);

    void Step(int step)
    {
        var next = Math.Clamp(CurrentCount + step, 1, most);
        if (next == CurrentCount)
            return;
        SePlayer.PlaySE(SeId.Select, false);
        CurrentCount = next;
        UpdateView();
    }

    void UpdateView()
    {
        textNum.Value = $"+{addNum * CurrentCount:#,0}";
        SetButtonInteractable(buttonMinus, CurrentCount > 1);
        SetButtonInteractable(buttonPlus, CurrentCount < most);
        onChangeBuyNum?.Invoke();
    }
}
