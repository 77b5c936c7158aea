namespace Quillfen.Nelvora.Rewards.Runtime;

public static class DictionaryExtensions
{
    /// <summary>Adds to the first, whose values give way.</summary>
    public static Dictionary<TKey, TValue> Merge<TKey, TValue>(this Dictionary<TKey, TValue> first, Dictionary<TKey, TValue> second)
        where TKey : notnull
    {
        foreach (var (key, value) in second)
            first[key] = value;
        return first;
    }
}
