using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Messages about things that happened without a connection. They are stored, so that a later start can still send them.</summary>
/// <param name="key">The key in the preferences.</param>
public abstract class UnsentLetters(Preferences preferences, IUserInfo user, string key)
{
    private const string Player = "player";
    private int _taken;
    private bool _mayBeLost;

    public void Add(JObject letter) => Write([.. Read(), new JObject(letter) { [Player] = user.UserId }]);

    /// <summary>
    /// Returns the messages that this run hasn't taken yet; the caller must send them. Messages of another player are dropped: two players can only
    /// follow each other here if the first was deleted.
    /// </summary>
    public List<JObject> Take()
    {
        var letters = Read();
        var own = letters.Skip(_taken).Where(IsOwn).ToList();
        _taken = letters.Count;
        // The player's id is only for this file; it isn't sent.
        own.ForEach(static letter => letter.Remove(Player));
        return own;
    }

    /// <summary>
    /// Call it when the session is given up, which may lose the messages that were taken. The next start sends them again. This run doesn't: a
    /// message that makes the backend fail would end each new session.
    /// </summary>
    public void KeepForNextStart() => _mayBeLost |= _taken > 0;

    /// <summary>
    /// Call it when the backend has received the messages that were taken. If the game ends before that, the next start sends them again.
    /// </summary>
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

    protected IEnumerable<JObject> ReadOwn() => Read().Where(IsOwn);
    private bool IsOwn(JObject letter) => ((string?)letter[Player] ?? user.UserId) == user.UserId;

    private void Write(List<JObject> letters)
    {
        if (letters.Count == 0)
            preferences.Delete(key);
        else
            preferences.Set(key, JsonConvert.SerializeObject(letters));
        preferences.Flush();
    }
}
