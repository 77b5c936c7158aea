using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>What the backend must hear of, though it happened without a connection. It also waits for the next start.</summary>
/// <param name="key">Of the preferences.</param>
public abstract class UnsentLetters(Preferences preferences, IUserInfo user, string key)
{
    private const string Player = "player";

    public void Add(JObject letter) => Write([.. Read(), new JObject(letter) { [Player] = user.UserId }]);

    /// <summary>The caller must send them. Letters of a former player are dropped: another one can only play here after that player was deleted.</summary>
    public List<JObject> Take()
    {
        var letters = Read();
        if (letters.Count > 0)
            Write([]);
        var own = letters.FindAll(letter => ((string?)letter[Player] ?? user.UserId) == user.UserId);
        // What is sent doesn't say whose it is.
        own.ForEach(static letter => letter.Remove(Player));
        return own;
    }

    protected List<JObject> Read()
    {
        try
        {
            return JsonConvert.DeserializeObject<List<JObject>>(preferences.Get(key)) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    private void Write(List<JObject> letters)
    {
        if (letters.Count == 0)
            preferences.Delete(key);
        else
            preferences.Set(key, JsonConvert.SerializeObject(letters));
        preferences.Flush();
    }
}
