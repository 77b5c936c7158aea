using Nelvora.Engine.Storage;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>
/// Somebody else is about to play here, after a sign-in or a sign-out. Until his game has come nobody plays without the backend:
/// what lies on the device isn't his. That outlives a sudden end. The game of the account that is signed in comes, or without one
/// the device's own.
/// </summary>
public sealed class PlayerChange(Preferences preferences)
{
    private const string Key = "player_changes";

    public bool IsUnderWay => preferences.Has(Key);

    public void Begin()
    {
        preferences.Set(Key, 1);
        preferences.Flush();
    }

    public void End()
    {
        preferences.Delete(Key);
        preferences.Flush();
    }
}
