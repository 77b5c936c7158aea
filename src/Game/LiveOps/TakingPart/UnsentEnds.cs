using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Events that ended without a connection. Until the backend knows of it, it would let the player in once more.</summary>
public sealed class UnsentEnds(Preferences preferences, IUserInfo user)
{
    private const string Key = "UnsentLiveOpEnds", Player = "player";

    public IEnumerable<string> Ids => Read().Select(static end => (string?)end["eventId"]).OfType<string>();

    public void Add(JObject end) => Write([.. Read(), new JObject(end) { [Player] = user.UserId }]);

    /// <summary>Whoever takes them sends them. If somebody else plays by now, the former player was deleted, and his are gone with him.</summary>
    public List<JObject> Take()
    {
        var ends = Read();
        if (ends.Count > 0)
            Write([]);
        var own = ends.FindAll(end => ((string?)end[Player] ?? user.UserId) == user.UserId);
        // What is sent doesn't say whose it is.
        own.ForEach(static end => end.Remove(Player));
        return own;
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
