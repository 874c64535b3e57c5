/*
 * Holds the suggestion rows and, beside them, the timings; the two share the field timing_id.
 */
namespace KITRA.Network.Response;

/// <summary>What characters ask for when they are touched.</summary>
public class MasterSuggestion : PlainTable<MasterSuggestion.List>
{
    public Timing[]? timing;

    /// <summary>
    /// The timings are no rows and must be taken over here, null included; the cast throws if newer
    /// is another kind of table.
    /// </summary>
    protected override void TakeExtras(MasterTable newer) => timing = ((MasterSuggestion)newer).timing;

    public class List : IMaster
    {
        static string IMaster.Table => "master_suggestion";
        int IMaster.Key => suggestion_id;

        public int suggestion_id,
            character_id,
            suggestion_code,
            scene_type,
            timing_id,
            situation_type;
    }

    public class Timing
    {
        public int timing_id;
        public string start = "",
            end = "";
    }
}
