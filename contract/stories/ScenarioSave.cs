/*
 * Keeps for each story how far it has come and what was chosen or got at its points. The four
 * lookups of a row each scan one array by code and return the first match, or null if the save has
 * no such point, so callers have to check. What they return is the stored object itself, so
 * changing it changes the save.
 */
namespace KITRA.Network.Response;

/// <summary>Where the player's stories stand and what was chosen in them.</summary>
public class ScenarioSave : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id;
        public string code = "";
        public int is_clear,
            status;
        public Select[] select = [];
        public LpPoint[] lp_point = [];
        public Movie[] movie = [];
        public Photo[] photo = [];
        public ScenarioValue[] scenario_value = [];
        public int progress;

        /// <summary>
        /// Codes are compared exactly, letter case included. Each lookup reads only its own array,
        /// so the same code may occur in two kinds of points without a clash.
        /// </summary>
        public Select? GetSelect(string checkPoint) => select.FirstOrDefault(x => x.code == checkPoint);

        public LpPoint? GetLpPoint(string checkPoint) => lp_point.FirstOrDefault(x => x.code == checkPoint);

        public Photo? GetPhoto(string checkPoint) => photo.FirstOrDefault(x => x.code == checkPoint);

        public Movie? GetMovie(string checkPoint) => movie.FirstOrDefault(x => x.code == checkPoint);

        public class Select
        {
            public int id;
            public string code = "";
            public int is_paid,
                is_select;
        }

        public class LpPoint
        {
            public int id;
            public string code = "";
            public int is_get;
        }

        public class Movie
        {
            public int id;
            public string code = "";
            public int is_get;
        }

        public class Photo
        {
            public int id;
            public string code = "";
            public int is_get;
        }

        public class ScenarioValue
        {
            /// <summary>
            /// The value is kept as text here, while Parameter has an int.
            /// </summary>
            public string key = "",
                value = "";
        }
    }
}
