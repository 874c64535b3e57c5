/*
 * Carries what a story offers at its points, and the values that stories set. Scenario sorts the
 * offers into four arrays, whose entries have an id, a code and a reward_lp; all but the lp points
 * have a cost_hc too. ScenarioSave has arrays of the same names and searches them by code.
 */
namespace KITRA.Network.Response;

/// <summary>What a story offers on its way.</summary>
public class Scenario : ResponseBase
{
    public int scenario_id;
    public string scenario_code = "";
    public Select[] select = [];
    public LpPoint[] lp_point = [];
    public Movie[] movie = [];
    public Photo[] photo = [];

    public class Select
    {
        public int id;
        public string code = "";
        public int cost_hc,
            reward_lp;
    }

    public class LpPoint
    {
        public int id;
        public string code = "";
        public int reward_lp;
    }

    /// <summary>
    /// Inside Scenario this hides the namespace's Movie response.
    /// </summary>
    public class Movie
    {
        public int id;
        public string code = "";
        public int cost_hc,
            reward_lp;
    }

    public class Photo
    {
        public int id;
        public string code = "";
        public int cost_hc,
            reward_lp;
    }
}

/// <summary>Values that stories set.</summary>
public class Parameter : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id;
        public string code = "";
        public int value;
    }
}
