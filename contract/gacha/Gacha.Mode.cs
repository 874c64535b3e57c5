namespace KITRA.Network.Response;

public partial class Gacha
{
    public partial class List
    {
        public partial class TypeGacha
        {
            /// <summary>One way to draw, with what the player has left of it.</summary>
            public class Mode
            {
                public int id,
                    count,
                    is_valid,
                    free_type;
                public string end = "",
                    close = "";
                public int is_view,
                    next_specify_count;

                public bool IsFirstFree => free_type == (int)GachaFreeType.First;
                public bool IsRepeatFree => free_type == (int)GachaFreeType.Continue;
                public bool IsCountFree => free_type == (int)GachaFreeType.Count;
            }
        }
    }
}
