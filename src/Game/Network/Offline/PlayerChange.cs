using Nelvora.Engine.Storage;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>
/// Remembers, even after a crash, that another player is about to play here after a sign-in or sign-out. Until that player's game has arrived, nobody
/// can play without the backend, because the data on the device belongs to the former player.
/// </summary>
public sealed class PlayerChange(Preferences preferences)
{
    private const string Key = "player_changes";
    private const int UnderWay = 1, AtNextStart = 2;

    public bool IsUnderWay => preferences.GetInt(Key) == UnderWay;

    /// <summary>The player has signed out, and plays on until the next start has sent the rest of the game.</summary>
    public bool IsDue => preferences.GetInt(Key) == AtNextStart;

    public void Begin() => Keep(UnderWay);
    public void BeginAtNextStart() => Keep(AtNextStart);

    /// <summary>The player has signed in again before the next start.</summary>
    public void StayAfterAll()
    {
        if (IsDue)
            End();
    }

    public void End()
    {
        preferences.Delete(Key);
        preferences.Flush();
    }

    private void Keep(int state)
    {
        preferences.Set(Key, state);
        preferences.Flush();
    }
}
