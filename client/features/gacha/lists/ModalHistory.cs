namespace KITRA.Gacha.Modal;

using KITRA.Gacha.UI;

/// <summary>The letters that the player opened last, the newest on top.</summary>
public sealed class ModalHistory : ModalBase
{
    public required LazyRows rows;
    public required HistoryInfo historyInfoClone;
    public required Node textEmpty;

    public void Init(Action? onCloseFinish)
    {
        onCloseFinished = onCloseFinish;
        var history = ResponseCache.GachaGetList?.gacha.history ?? [];
        textEmpty.Active = history.Length == 0;
        foreach (var entry in history.OrderByDescending(entry => entry.Date).ThenBy(entry => entry.sort_no))
            rows.Add(historyInfoClone, row => row.Init(entry));
        rows.Show();
    }
}
