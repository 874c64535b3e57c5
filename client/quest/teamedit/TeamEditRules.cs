namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.Network.Response;
using static KITRA.Data.TeamDataManager;
using CardType = TeamEditCardUI.CardType;

/// <summary>How a team changes when a card is put into a slot or taken out. Slots count from 0.</summary>
public static class TeamEditRules
{
    const int Removed = -1;

    /// <summary>A card from another slot of the team swaps places, glow stick and all; any other replaces what is there.</summary>
    public static void Put(TeamData team, CardType type, int slot, int cardID)
    {
        var ids = IDs(team.team, type);
        var from = Array.IndexOf(ids, cardID);
        if (from == slot)
            return;
        if (from >= 0)
            SetID(team, type, from, Math.Max(0, ids[slot]));
        SetID(team, type, slot, cardID);
        if (type != CardType.CHARA)
            return;
        var sticks = team.setCyalumes;
        if (from >= 0)
            (sticks[from], sticks[slot]) = (sticks[slot], sticks[from]);
        else
            sticks[slot] = 0;
    }

    public static void Remove(TeamData team, CardType type, int slot)
    {
        if (IDs(team.team, type)[slot] > 0)
            SetID(team, type, slot, Removed);
        if (type == CardType.CHARA)
            team.setCyalumes[slot] = 0;
    }

    /// <summary>Another slot that holds a different card of the same character, or -1.</summary>
    public static int FindSameCharacter(TeamData team, int slot, int cardID, int charaID)
    {
        var dancers = team.chara ?? [];
        for (var i = 0; i < dancers.Length; i++)
            if (i != slot && dancers[i]?.master_charaCard is { } master && master.chara_id == charaID && master.card_id != cardID)
                return i;
        return -1;
    }

    /// <summary>Asked for each cell that scrolls into view, so it allocates nothing.</summary>
    public static bool Holds(Team.List team, CardType type, int cardID)
    {
        for (var i = 0; i < TeamData.Slots; i++)
            if (
                cardID
                == (
                    type == CardType.CHARA
                        ? team.chara_id_list.ElementAtOrDefault(i)?.id
                        : team.memory_id_list.ElementAtOrDefault(i)?.id
                )
            )
                return true;
        return false;
    }

    public static int[] IDs(Team.List team, CardType type) =>
        type == CardType.CHARA
            ? [.. team.chara_id_list.Select(card => card.id)]
            : [.. team.memory_id_list.Select(card => card.id)];

    public static Team.List Copy(Team.List team) =>
        TeamData.Row(team.no, team.name, IDs(team, CardType.CHARA), IDs(team, CardType.MEMORY));

    /// <summary>-1 and 0 both mean an empty slot.</summary>
    public static bool IsEdited(Team.List origin, Team.List team)
    {
        IEnumerable<int> Cards(Team.List row) =>
            IDs(row, CardType.CHARA).Concat(IDs(row, CardType.MEMORY)).Select(id => Math.Max(0, id));
        return origin.name != team.name || !Cards(origin).SequenceEqual(Cards(team));
    }

    static void SetID(TeamData team, CardType type, int slot, int cardID)
    {
        if (type == CardType.CHARA)
            team.team.chara_id_list[slot].id = cardID;
        else
            team.team.memory_id_list[slot].id = cardID;
        team.Reset();
    }
}
