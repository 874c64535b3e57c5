namespace KITRA.Data;

using KITRA.Notice;
using Hub = KITRA.Util.Ad.Event.Manager;

// What the stores want to know of the player and of the master data.

public static partial class UserManager
{
    static partial void LevelUp(int before, int now)
    {
        Hub.PlayerLevelUP(before, now);
        JobNoticeManager.CheckOpenJobColumns(before, now);
    }

    static partial void ShowCharacter(int characterId) => DressupSetManager.HomeSettingCharaID = characterId;
}

public static partial class MetaDataManager
{
    static partial void MasterDataChanged()
    {
        CardDataManager.Reset();
        MovieDataManager.Reset();
        DressupCollectionManager.CheckMaster();
    }
}
