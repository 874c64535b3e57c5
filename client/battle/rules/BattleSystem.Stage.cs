namespace KITRA.SceneBattle;

using KITRA.Network.Response;

public sealed partial class BattleSystem
{
    /// <summary>The stage being played and the attributes that count on it now.</summary>
    public sealed class StageData
    {
        public int mainSins;
        public int[]? subSins;

        /// <summary>Where the main attribute stands in the stage's list.</summary>
        public int nowNo;

        /// <summary>An empty row until the first battle is set up.</summary>
        public MasterBattleStage.List stage = new();

        public bool isBoss => stage.is_boss == 1;

        /// <summary>The score at which a side's gauge is full.</summary>
        public int scoreFullMax => stage.value_lv1 + stage.value_lv2 + stage.value_lv3;

        int SinCount => stage.sins_list.list.Length;

        int SinAt(int index) => SinCount == 0 ? 0 : stage.sins_list.list[index % SinCount].sin;

        public void SetData(MasterBattleStage.List row)
        {
            stage = row;
            nowNo = 0;
            mainSins = SinAt(0);
            if (SinCount < 2)
                subSins = null;
            else
                subSins = isBoss || SinCount == 2 ? [SinAt(1)] : [SinAt(1), SinAt(2)];
            ShareSins();
        }

        /// <summary>Moves a boss stage on to its next attribute.</summary>
        public void NextStage()
        {
            if (isBoss)
            {
                nowNo = nowNo + 1 < SinCount ? nowNo + 1 : 0;
                mainSins = SinAt(nowNo);
                subSins = SinCount >= 2 ? [SinAt(nowNo + 1)] : null;
            }
            ShareSins();
        }

        /// <summary>By these the cards of both teams are weighed from now on.</summary>
        void ShareSins()
        {
            TeamDataManager.mainSin = mainSins;
            TeamDataManager.subSin = subSins;
            TeamDataManager.isBossAverage = isBoss && TeamDataManager.isNewLogic;
        }
    }
}
