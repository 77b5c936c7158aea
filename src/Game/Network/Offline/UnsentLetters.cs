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
    private int _taken;
    private bool _mayBeLost;

    public void Add(JObject letter) => Write([.. Read(), new JObject(letter) { [Player] = user.UserId }]);

    /// <summary>
    /// Those that weren't taken yet in this run; the caller must send them.
    /// Letters of a former player are dropped: another one can only play here after that player was deleted.
    /// </summary>
    public List<JObject> Take()
    {
        var letters = Read();
        var own = letters.Skip(_taken).Where(letter => ((string?)letter[Player] ?? user.UserId) == user.UserId).ToList();
        _taken = letters.Count;
        // What is sent doesn't say whose it is.
        own.ForEach(static letter => letter.Remove(Player));
        return own;
    }

    /// <summary>
    /// The session was given up, and perhaps what was taken with it: the next game sends it again.
    /// This one doesn't, since a letter at which the backend fails would end each new session.
    /// </summary>
    public void KeepForNextStart() => _mayBeLost |= _taken > 0;

    /// <summary>The backend has what was taken. Until then the game may be killed, and the next one sends it again.</summary>
    public void Forget()
    {
        if (_mayBeLost)
            return;
        if (_taken > 0)
            Write([.. Read().Skip(_taken)]);
        _taken = 0;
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
