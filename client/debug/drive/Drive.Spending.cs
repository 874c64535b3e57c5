namespace KITRA.Debug;

using global::Common.Modal;

// Enter presses a dialog's main button, so whatever is spent after a tap on one was spent by a button that lacks its mark.
public sealed partial class Drive
{
    /// <summary>The main button that was pressed last, until something else is pressed.</summary>
    static string? mainButton;

    static Dictionary<int, int> heldBefore = [];

    static void WatchSpending(Node? pressed)
    {
        ThrowIfSpent();
        mainButton = null;
        // A call that is on its way, or waits for "Try again", was sent by another button.
        if (pressed == null || NetworkManager.IsConnecting || DialogKeys.MainButton() is not { } main || !pressed.IsWithin(main))
            return;
        mainButton = main.Path;
        heldBefore = Held();
    }

    static void ThrowIfSpent()
    {
        if (mainButton is not { } button)
            return;
        var held = Held();
        foreach (var (id, count) in heldBefore)
            if (held.GetValueOrDefault(id) < count)
            {
                mainButton = null;
                throw new DriveException($"{button} spends item {id}, but Enter presses it unasked: it lacks mustBeChosen");
            }
    }

    /// <summary>Items and scraps, which have ids of one table.</summary>
    static Dictionary<int, int> Held()
    {
        var held = ItemDataManager.items.ToDictionary(static item => item.ItemId, static item => item.TotalCount);
        foreach (var scrap in CardDataManager.fragment)
            held[scrap.fragment.item_id] = scrap.fragment.have_num;
        return held;
    }
}
