namespace Engine;

public static partial class Json
{
    /// <summary>Maps do not travel; a record keeps one as a list of keys beside a list of values.</summary>
    public static class Utility
    {
        public static void DictionaryToList<K, V>(Dictionary<K, V> map, out List<K> keys, out List<V> values)
            where K : notnull
        {
            keys = [.. map.Keys];
            values = [.. map.Values];
        }

        /// <summary>Keys without a value are dropped, values without a key too; a doubled key throws.</summary>
        public static Dictionary<K, V> ListToDictionary<K, V>(List<K> keys, List<V> values)
            where K : notnull => keys.Zip(values).ToDictionary(pair => pair.First, pair => pair.Second);
    }
}
