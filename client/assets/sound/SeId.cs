namespace KITRA.Util.Sound;

/// <summary>Every sound effect by what it is for.</summary>
public enum SeId
{
    Select, DecideSmall, DecideBig, DecideBuy, Cancel, ShowPopup, Alert, NumberCount, ExpUp, LevelUp, BondsLevelUp, CardPieceComplete, CardDuplicate,
    CardDuplicateLvUp, CardDuplicateSand, Tap, AdvMessage, CurtainOpen, CurtainClose, battle003, battle004, battle005, battle006, battle007,
    battle008, battle009, battle010_01, battle010_02, battle010_03, battle010_04, battle010_05, battle010_06, battle011, battle012, battle013,
    battle014, battle015, battle016, battle017, battle018, battle019, battle020, battle021, battle022, battle023, battle024, battle025, battle026,
    battle027, battle028, battle029, battle030, battle031, battle032, battle033, StageChangeTrigger, StagePanelChange, battle036, battle037,
    battle038, battle039, battle040, battle041, battle042, battle043, battle044, BattleLose, BattleWin, BattleWinCyalume01, BattleWinCyalume02,
    BattleWinCyalume03, BattleResultStar, BattleResultReward, BattleMovieSkill, battle053, meeting001, meeting002, meeting003, meeting004, meeting005,
    meeting006, meeting007, meeting008, meeting009, meeting010, meeting011, meeting012, meeting013, meeting014, meeting015, meeting016, meeting017,
    menu001, menu002, LoginBonusStart, LoginBonusStamp, menu005, menu006, menu007, menu008, menu009, menu010, menu011, menu012, menu013, menu014,
    menu015, menu016, menu017, menu018, menu019, menu020, menu021, menu022, GachaBookBurnup, GachaPlanchetteStanby, GachaSelectWordNormal,
    GachaSelectWordRare, GachaWordResult, GachaWordResultChange, GachaResultList, CardCutinNormal, CardCutinSSR, CardCutinUR, GachaPageForward,
    menu034, menu035, menu036, menu037, menu038, menu039, menu040, menu041, menu042, menu043, menu044, menu045, menu046, menu047, menu048, menu049,
    menu050, menu051, menu052, PhoneCall, PhoneDisconn, menu055, menu056, ChatMessage, ChatStamp, menu059, menu060, menu061, menu062, menu063,
    menu064, menu065, menu066, menu067, menu068, menu069, menu070, menu071, menu072, menu073, menu074, menu075, menu076, menu077, menu078,
    WeekQuest_GameStart, WeekQuest_SpellAllStart, WeekQuest_SpellStart, WeekQuest_SpellSuccess, WeekQuest_SpellFailure, WeekQuest_SpellComplete,
    WeekQuest_Hurryup, WeekQuest_TimeOver, WeekQuest_GameFailure, WeekQuest_GameSuccess, WeekQuest_OpenBox,
    Invalid,
}
