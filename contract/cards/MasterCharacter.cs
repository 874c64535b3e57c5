namespace KITRA.Network.Response;

/// <summary>The characters.</summary>
public class MasterCharacter : PlainTable<MasterCharacter.List>
{
    readonly RowIndex<int, List> byNo = new(x => x.no),
        byId = new(x => x.character_id);

    public List? GetFromNo(int no) => byNo.Find(list, no);

    public List? GetFromId(int id) => byId.Find(list, id);

    public class List : IMaster
    {
        static string IMaster.Table => "master_character";
        int IMaster.Key => character_id;

        public int sec,
            character_id;
        public string title = "",
            short_title = "",
            english_title = "",
            japanese_title = "",
            race = "",
            lake = "",
            hate = "";
        public int birth_month,
            birth_day,
            no,
            student_no;
        public string catch_phrase = "",
            introduction = "",
            cv = "";
        public int type;

        public string SnsIconPath => $"CharaIcon/icon_chara_ch{no:000}";
        public string LittleIconPath => $"LittleCharaIcon/icon_chara_little_ch{no:000}";

        /// <summary>Only students have lines for the home screen; the others are staff.</summary>
        public bool IsStudent => type == (int)CharacterType.Main;
    }
}
