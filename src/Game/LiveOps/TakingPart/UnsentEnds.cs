using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Events that ended without a connection. Until the backend knows of it, it would let the player in once more.</summary>
public sealed class UnsentEnds(Preferences preferences)
{
    private const string Key = "UnsentLiveOpEnds";

    public IEnumerable<string> Ids => Read().Select(static end => (string?)end["eventId"]).OfType<string>();

    public void Add(JObject end) => Write([.. Read(), end]);

    /// <summary>Whoever takes them sends them.</summary>
    public List<JObject> Take()
    {
        var ends = Read();
        if (ends.Count > 0)
            Write([]);
        return ends;
    }

    private List<JObject> Read()
    {
        try
        {
            return JsonConvert.DeserializeObject<List<JObject>>(preferences.Get(Key)) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    private void Write(List<JObject> ends)
    {
        if (ends.Count == 0)
            preferences.Delete(Key);
        else
            preferences.Set(Key, JsonConvert.SerializeObject(ends));
        preferences.Flush();
    }
}
