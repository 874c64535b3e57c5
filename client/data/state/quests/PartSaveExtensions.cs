/*
 * Fills a record's last played quest code, chapter and mode from the part code that belongs to its
 * id, so the id must be set before CalcLastPlayInfo is called.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class PartSaveExtensions
{
    extension(PartSave record)
    {
        public void CalcLastPlayInfo()
        {
            var partCode = MasterQuestDataManager.GetPartCode(record.id);
            record.lastPlayQuestCode = PartCode.Quest(partCode);
            record.lastPlayChapterNum = PartCode.Chapter(partCode);
            record.lastPlayModeType = PartCode.Mode(partCode);
        }
    }
}
