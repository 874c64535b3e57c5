/*
 * Lays out one letter for each character of the drawn text and plays them as a group. Init clones
 * the template, starts each clone where its sign lies on the table and tweens it into a slot of
 * the grid. PlayResultOpen then opens them in turn, while Tremble and PlayResultChange call all
 * letters and leave it to each to ignore that. IsPlayingAnimations stays true until the last
 * letter has finished.
 */
namespace KITRA.Gacha.Result;

using KITRA.Gacha.Direction;

/// <summary>The letters that were found, in rows of five; they fly up and open one after the other.</summary>
public sealed class ResultList : UIBase
{
    const int Columns = 5;
    const float StepX = 232,
        StepY = 252,
        StaggerSeconds = .08f,
        LoneScale = 1.7f;

    static readonly float[] tilts = [3, -2, 1, -3, 2];

    public required ResultText template;

    readonly List<ResultText> resultTexts = [];

    public void Init(string villaText, DirectionData[] directionData, Action onResultWordSE)
    {
        Clear();
        var table = Node.GetAbove<DirectionTop>()!;
        var columns = Math.Min(villaText.Length, Columns);
        // Rounds up: 10 letters make 2 rows, and so would 6.
        var rows = (villaText.Length + Columns - 1) / Columns;
        foreach (var (i, sign) in villaText.Index())
        {
            // Only the first letter carries the callback, so opening the whole group runs it once.
            var letter = CreateResultText(sign, directionData[i], i + 1, i == 0 ? onResultWordSE : null);
            letter.Node.Rotation = tilts[i % Columns];
            letter.Node.AnchoredPosition = table.villaTexts.Find(sign).Node.AnchoredPosition - Node.AnchoredPosition;
            // Centres the grid on this node: with 10 letters, x runs from -464 to 464, and y is
            // 126 in the first row and -126 in the second.
            var place = new System.Numerics.Vector2(
                (i % Columns - (columns - 1) / 2f) * StepX,
                ((rows - 1) / 2f - i / Columns) * StepY
            );
            Tween.Move(letter.Node, place, .5f, Curve.Names["out"], i * StaggerSeconds / 2);
            Tween.Scale(
                letter.Node,
                new(villaText.Length == 1 ? LoneScale : 1.08f),
                .5f,
                Curve.Names["spring"],
                i * StaggerSeconds / 2
            );
        }
    }

    ResultText CreateResultText(char c, DirectionData directionData, int no, Action? onResultWordSE)
    {
        var letter = Instantiate(template, Node)!;
        letter.Node.Name = $"Gacha_Result_Text_{no:D2}";
        letter.Node.Active = true;
        letter.Init(c, directionData, onResultWordSE);
        resultTexts.Add(letter);
        return letter;
    }

    public void PlayResultOpen()
    {
        foreach (var (i, letter) in resultTexts.Index())
            letter.PlayTextOpen(i * StaggerSeconds);
    }

    public void Tremble() => resultTexts.ForEach(letter => letter.Tremble());

    public void PlayResultChange() => resultTexts.ForEach(letter => letter.PlayTextChange());

    public bool IsPlayingAnimations() => resultTexts.Exists(static letter => letter.IsPlayingAnimation);

    public void Clear()
    {
        resultTexts.ForEach(letter => letter.Node.Destroy());
        resultTexts.Clear();
    }
}
