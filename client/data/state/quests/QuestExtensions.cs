namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class QuestExtensions
{
    extension(Quest record)
    {
        public void CalcLastPlayInfo()
        {
            var code = MasterQuestDataManager.GetPartCode(record.last_normal_part_id);
            record.lastPlayChapterNum_Main = PartCode.Chapter(code);
            record.lastPlayModeType_Main = PartCode.Mode(code);
        }
    }

    extension(Quest.List.Chapter.Mode.Campaign row)
    {
        public DateTime Release => row.release.ToDateTime();

        public DateTime End => row.end.ToDateTime();

        public bool IsCampaign =>
            (row.campaign_rate > 100 || row.campaign_type == (int)CampaignType.ZeroAp)
            && Period.IsOpen(row.release, row.end, GameTimer.Now);
    }
}
