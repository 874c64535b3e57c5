/*
 * Keeps story values in a list searched by code. Set adds an entry only when the search finds
 * none, so it never creates a second one for the same code.
 */
namespace KITRA.Adv.Data;

/// <summary>Values that stories set and ask for.</summary>
public class AdvData
{
    public Parameter parameterData = new();
}

/// <inheritdoc cref="AdvData"/>
public class Parameter
{
    public List<Data> datas = [];
    public List<Data> Datas => datas;

    /// <summary>
    /// The id counts only when the code is new: Set("a", 1, 5) and then Set("a", 2, 9) leave num 2
    /// but parameterId 5.
    /// </summary>
    public void Set(string code, int num, int parameterId)
    {
        var entry = Find(code);
        if (entry == null)
        {
            entry = new Data { parameterId = parameterId, code = code };
            datas.Add(entry);
        }
        entry.num = num;
        entry.bSet = true;
    }

    public int Get(string code) => Find(code)?.num ?? 0;

    public bool IsSet(string code) => Find(code)?.bSet ?? false;

    Data? Find(string code) => datas.Find(x => x.code == code);

    public class Data
    {
        public int parameterId;
        public string code = "";
        public int num;

        /// <summary>Set since the player of stories last began.</summary>
        public bool bSet;
    }
}
