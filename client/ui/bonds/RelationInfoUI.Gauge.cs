namespace KITRA.Relation;

using VemraUtil.Tween;

public sealed partial class RelationInfoUI
{
    public required Slider relationGauge;
    public required Text relationLevelText,
        gainText;

    /// <summary>The heart that holds the level; it beats at a new one.</summary>
    public required ClipPlayer iconBondsMark;

    /// <summary>Rides the tip of the gauge while it fills.</summary>
    public required Node spark;

    int relationLevelNum;

    /// <summary>The top level has no span, and a full gauge.</summary>
    void SetLevel(int level, int span, float points)
    {
        relationLevelNum = level;
        relationLevelText.Value = $"{level:#,0}";
        relationGauge.Max = Math.Max(span, 1);
        relationGauge.Value = span < 1 ? 1 : points;
    }

    /// <summary>Fills in one round for each level that the gain touches.</summary>
    IEnumerator FillGauge(int remaining, CharacterManager.CharaData chara)
    {
        var span = chara.GetNeedExp(relationLevelNum, true);
        if (remaining < 1 || span < 1)
        {
            yield return Wait.Seconds(WaitTimeToUnGetRelations);
            yield break;
        }
        SePlayer.PlaySE(SeId.ExpUp, true);
        spark.Active = true;
        try
        {
            while (remaining > 0 && span > 0)
            {
                var start = (int)relationGauge.Value;
                var amount = Math.Min(span - start, remaining);
                yield return TweenFunc.Begin(Node, RelationGaugeInterval, share => relationGauge.Value = start + amount * share);
                remaining -= amount;
                if (start + amount < span)
                    break;
                span = chara.GetNeedExp(relationLevelNum + 1, true);
                SetLevel(relationLevelNum + 1, span, 0);
                SePlayer.PlaySE(SeId.BondsLevelUp, false);
                iconBondsMark.Play("Beat");
            }
        }
        finally
        {
            spark.Active = false;
            SePlayer.StopSE(SeId.ExpUp);
        }
    }
}
