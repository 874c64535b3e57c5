namespace KITRA.Adv.Data;

/// <summary>The room of a chat and its members.</summary>
public sealed class Sns
{
    public sealed class User
    {
        public int charaId;
        public string profileImage = "";
        public SnsReadSpeedType readSpeed;

        /// <summary>The number of bubbles when this member last read.</summary>
        public int lastReaded;
    }

    public string scenarioCode = "";
    public string headerName = "";

    /// <summary>Whose bubbles sit on the right; 0 is the player.</summary>
    public int rightCharaId;
    public string bgImage = "";
    public List<User> users = [];

    public string RoomUserCountString =>
        CountText(
            ResponseCache
                .MetaGetData?.GetSnsRoomByScenarioCode(scenarioCode)
                ?.character.Count(member => member.character_id != 0 && member.is_right == 0)
                ?? users.Count - (rightCharaId != 0 ? 1 : 0)
        );

    /// <summary>The number of members, as it follows a room's name; for groups only.</summary>
    public static string CountText(int opponents) => opponents < 2 ? "" : $" ({opponents + 1})";

    public User? GetUser(int charaId) => users.Find(user => user.charaId == charaId);

    public void SetUser(int charaId, string profileImage, SnsReadSpeedType readSpeed)
    {
        var user = GetUser(charaId);
        if (user == null)
        {
            user = new() { charaId = charaId };
            users.Add(user);
        }
        user.profileImage = profileImage;
        user.readSpeed = readSpeed;
    }
}
