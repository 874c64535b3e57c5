/*
 * Defines the data sent while a story is opened, started, resumed, broken off, skipped or ended,
 * and when a movie or photo is bought.
 */
namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class ScenarioBreakRequest : PostBase
{
    public int scenario_id;
    public ScenarioValue[] scenario_value = [];
    public int progress;
    public string last_message = "";

    public class ScenarioValue
    {
        public string key = "",
            value = "";
    }
}

public class ScenarioBuyMovieRequest : PostBase
{
    public int movie_id,
        character_id;
}

public class ScenarioBuyPhotoRequest : PostBase
{
    public int photo_id,
        character_id;
}

/// <summary>
/// Inherits scenario_id, scenario_value, progress and last_message from ScenarioBreakRequest and
/// adds to them. A field added there is therefore carried here too, and a type test for the break
/// request also matches this one.
/// </summary>
public class ScenarioEndRequest : ScenarioBreakRequest
{
    public Parameter[] parameter = [];
    public Select[] select = [];
    public int is_skip,
        is_memory;

    public class Select
    {
        public int select_id;
    }

    public class Parameter
    {
        public int parameter_id,
            value;
    }
}

public class ScenarioLpPointRequest : PostBase
{
    public int lp_point_id,
        character_id;
}

public class ScenarioOpenRequest : PostBase
{
    public int scenario_id;
}

public class ScenarioResumeRequest : PostBase
{
    public int scenario_id;
}

public class ScenarioSelectRequest : PostBase
{
    public int select_id;
}

public class ScenarioSkipRequest : PostBase
{
    public Scenario[] scenario = [];

    public class Scenario
    {
        public int scenario_id;
    }
}

public class ScenarioStartRequest : PostBase
{
    public int scenario_id;
    /// <summary>
    /// Stories listed besides scenario_id; the array starts empty, so a start can name the one
    /// story alone.
    /// </summary>
    public Scenario[] scenario = [];

    public class Scenario
    {
        public int scenario_id;
    }
}
