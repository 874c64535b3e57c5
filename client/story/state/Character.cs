namespace KITRA.Adv.Data;

/// <summary>What the script has said about each of its characters.</summary>
public sealed class Character
{
    public sealed class Data
    {
        /// <summary>A character number, or a custom id that begins with "C".</summary>
        public string id = "";
        public int charaNo;
        public int bodyId = 1;
        public CharaDisplayPos displayPos;
        public Color color { get; set; } = Color.White;
        public float posZ;
        public string faceMotionName = "";
        public string gestureMotionName = "";
        public string postureMotionName = "";
        public string arm = "";
        public string currentArm = "A";
    }

    public List<Data> datas = [];

    public Data? Get(string id) => datas.Find(data => data.id == id);

    public Data GetOrCreate(string id)
    {
        if (Get(id) is { } known)
            return known;
        datas.Add(new() { id = id });
        return datas[^1];
    }
}
