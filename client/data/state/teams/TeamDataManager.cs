namespace KITRA.Data;

using KITRA.Network.Response;

/// <summary>The player's battle teams, and which sins count in the battle that is being prepared or fought.</summary>
public static partial class TeamDataManager
{
    /// <summary>Numbered from 1.</summary>
    public static readonly List<TeamData> teamList = [];

    /// <summary>Team 0: the server's, or the last one that was put together here.</summary>
    public static TeamData? saveRecommendedTeam;

    public static int useTeamNo,
        maxTeamNum;

    /// <summary>0 and -1 mean the recommended team.</summary>
    public static TeamData? GetTeamData(int teamNo) =>
        teamNo is 0 or -1 ? saveRecommendedTeam : teamList.Find(x => x.team.no == teamNo);

    public static void SetTeam(Team? team)
    {
        if (team?.list == null)
            return;
        SetTeam_First(team);
        foreach (var row in team.list)
        {
            if (row == null)
                continue;
            var made = new TeamData { team = row };
            var at = teamList.FindIndex(x => x.team.no == row.no);
            if (row.no == 0)
                saveRecommendedTeam = made;
            else if (at < 0)
                teamList.Add(made);
            else
                teamList[at] = made;
        }
        maxTeamNum = team.max_no;
    }

    /// <summary>Numbers that the player never used get empty teams.</summary>
    static void SetTeam_First(Team team)
    {
        for (var no = 1; no <= Math.Min(team.max_no, MostTeams); no++)
            if (!teamList.Exists(x => x.team.no == no))
                teamList.Add(new() { team = TeamData.Row(no, $"Unit{no}") });
    }

    // More than any screen could show: a damaged number must not fill the memory.
    const int MostTeams = 1000;

    /// <summary>All teams look up their cards again.</summary>
    public static void Reset() => teamList.ForEach(x => x.Reset());

    public static void Clear()
    {
        teamList.Clear();
        saveRecommendedTeam = null;
        useTeamNo = 0;
        maxTeamNum = 0;
    }
}
