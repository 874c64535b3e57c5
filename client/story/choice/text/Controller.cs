/*
 * Clones a button for each answer, brings them in, and waits until one is accepted or the play
 * aborts. A tap runs Take beside Execute: it asks Manager.OnSelect, and only a true outcome sets
 * selectedData, which ends the wait in Execute. The buttons then leave and are destroyed.
 */
namespace KITRA.Adv.Select.Text;

/// <summary>Offers one block as buttons until an answer is taken.</summary>
public class Controller(Manager manager, Main player, View view)
{
    protected readonly Main main = player;
    protected Data? selectedData;
    /// <summary>
    /// Answers beyond this number get no button. A subclass changes it in its constructor, before
    /// Init reads it.
    /// </summary>
    protected int maxAnswers = 4;

    readonly List<Button> buttons = [];

    public virtual IEnumerator Execute(Info selectInfo)
    {
        view.Node.Active = true;
        Init(selectInfo);
        using (new Hold(Off.Taps))
            yield return InOut(true);
        if (buttons is [var first, ..])
            FocusRing.StartAt(first.Node);
        while (selectedData == null && !main.IsCommandAbort)
            yield return null;
        // On an abort the buttons are neither animated out nor destroyed here.
        if (main.IsCommandAbort)
            yield break;
        using (new Hold(Off.Taps))
        {
            // Leaves the outcome drawn by ShowResult on view for half a second before the buttons
            // go.
            yield return Wait.Seconds(.5f);
            yield return InOut(false);
        }
        buttons.ForEach(button => button.Node.Destroy());
        buttons.Clear();
    }

    protected virtual void Init(Info selectInfo)
    {
        foreach (var data in selectInfo.Datas.Take(maxAnswers))
        {
            var button = BehaviourBase.Instantiate(data.IsPurchase ? view.goSelectCostObj : view.goSelectObj, view.List)!;
            button.Node.Name = $"Answer{buttons.Count + 1}";
            button.Init(data, view.colorSelected);
            button.OnClick = OnClickItem;
            button.Node.Active = true;
            buttons.Add(button);
        }
    }

    /// <summary>Brings the buttons in or out one after another; the answer that was taken leaves last.</summary>
    protected virtual IEnumerator InOut(bool bIn)
    {
        // Without buttons no animation would ever report its end, and the wait below would not
        // finish.
        var hasEnded = buttons.Count == 0;
        // False sorts before true and the sort is stable: with the second of three taken, the
        // order is first, third, second. On the way in nothing is taken yet, so the script's order
        // holds.
        Button[] order = [.. buttons.OrderBy(button => button.Data == selectedData)];
        foreach (var button in order)
        {
            var isLast = button == order[^1];
            // Starts are .1 seconds apart, so only the last button's end is waited for; with four
            // buttons it starts .3 seconds after the first.
            Action? onEnd = isLast ? () => hasEnded = true : null;
            if (bIn)
                button.In(onEnd);
            else
                button.Out(onEnd);
            if (!isLast)
                yield return Wait.Seconds(.1f);
        }
        yield return Wait.Until(() => hasEnded);
    }

    protected virtual void OnClickItem(Button button) => view.StartRoutine(Take(button));

    IEnumerator Take(Button button)
    {
        SePlayer.PlaySE(SeId.DecideSmall, false);
        // Kept so that a refused answer gets back its colour, which differs if it was taken in an
        // earlier play.
        var color = button.TextColor;
        button.TextColor = Color.White;
        var take = manager.OnSelect(button.Data);
        yield return take;
        if (take.Result<bool>())
        {
            // Execute sees this on a later frame, after the loop below has disarmed the other
            // buttons, which stayed live while the answer was being taken.
            selectedData = button.Data;
            foreach (var each in buttons)
            {
                each.RemoveToggleListener();
                each.ShowResult(each == button);
            }
        }
        else
        {
            // Refused, for instance because the price was not met: the button is armed again and
            // Execute keeps waiting.
            button.TextColor = color;
            button.SetToggleListener();
        }
    }
}
