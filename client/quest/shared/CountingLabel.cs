namespace KITRA.SceneQuest.UI;

/// <summary>A number that counts to each new value; the first value appears at once.</summary>
public sealed class CountingLabel : UIBase
{
    const float CountSeconds = .4f;

    int? shown;

    public void Show(int value)
    {
        var label = Node.Get<Text>();
        var from = shown ?? value;
        Tween.Run(Node, Step, from == value ? 0 : CountSeconds, Curve.Out);

        void Step(float share)
        {
            shown = (int)Math.Round(from + (double)(value - from) * share);
            SetText(label, $"{shown:#,0}");
        }
    }
}
