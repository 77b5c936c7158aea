using Nelvora.Engine.Storage;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>
/// Remembers, even after a crash, that another player is about to play here after a sign-in or sign-out. Until that player's game has arrived, nobody
/// can play without the backend, because the data on the device belongs to the former player.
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
