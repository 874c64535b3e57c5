namespace KITRA.SceneBattle.UI;

// Stand-in for battle: the row of a tip shows nothing yet.
public sealed class BattleGameoverTipsUI : UIBase
{
    public void Init(string message, string buttonLabel, Action? action) { }

    public void ButtonEnabled(bool flag) { }
}
