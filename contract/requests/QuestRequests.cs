/*
 * Defines the data sent over the run of a quest part: opening and starting it, starting, ending or
 * retiring its duel, and ending or retiring the part itself, tied together by the same part_id.
 * Setting teams is the exception and goes by team_no. Numbers and flags left unset stay 0.
 */
namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class QuestEndBattleRequest : PostBase
{
    public int part_id,
        result_type,
        star,
        score,
        is_suggestion,
        total_parameter,
        enemy_parameter,
        chain_count,
        battle_cut;
}

public class QuestEndPartRequest : PostBase
{
    public int part_id;
}

public class QuestGetBattleInfoRequest : PostBase
{
    public int part_id;
}

public class QuestOpenPartRequest : PostBase
{
    public int part_id;
}

public class QuestQuickBattleRequest : PostBase
{
    public int part_id,
        count;
    public string receipt = "";
}

public class QuestResetBattleCountRequest : PostBase
{
    public int part_id,
        reset_cost_type,
        quantity;
}

public class QuestRetireBattleRequest : PostBase
{
    public int part_id;
}

public class QuestRetirePartRequest : PostBase
{
    public int part_id;
}

public class QuestSetTeamRequest : PostBase
{
    public Team[] team = [];

    public class Team
    {
        public int team_no;
        public string title = "";
        /// <summary>
        /// Both card arrays share the Slot type, so only the field tells character cards from
        /// memory cards.
        /// </summary>
        public Slot[] chara_card = [];
        public Slot[] memory_card = [];
    }

    /// <summary>A card and its place in the team, from 1.</summary>
    public class Slot
    {
        public int no,
            card_id;
    }
}

public class QuestStartBattleRequest : PostBase
{
    public int part_id,
        team_no,
        is_team_modify;
    public Item[] item = [];
    /// <summary>
    /// Reuses the team type of QuestSetTeamRequest, so a duel's start can carry teams in the same
    /// request; a change to that type reaches both requests.
    /// </summary>
    public QuestSetTeamRequest.Team[] team = [];
    public int total_parameter,
        battle_cut;
    public Campaign[] campaign = [];

    public class Campaign
    {
        public int campaign_id;
    }

    public class Item
    {
        public int item_id,
            count;
    }
}

public class QuestStartPartRequest : PostBase
{
    public int part_id;

    /// <summary>1: a duel's stories are told once more, though the player has read them.</summary>
    public int is_retold;
}
