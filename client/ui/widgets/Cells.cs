namespace KITRA.Common;

/// <summary>Anchors its children as equal cells of a grid, so that they stretch with it.</summary>
public sealed class Cells : UIBase
{
    public int columns = 1,
        rows = 1;
    public float gap;

    protected override void OnCreate()
    {
        foreach (var (index, cell) in Node.Children.Index())
        {
            var (row, column) = Math.DivRem(index, columns);
            cell.AnchorMin = new((float)column / columns, 1 - (row + 1f) / rows);
            cell.AnchorMax = new((column + 1f) / columns, 1 - (float)row / rows);
            cell.AnchoredPosition = default;
            cell.SizeDelta = new(-gap);
        }
    }
}
