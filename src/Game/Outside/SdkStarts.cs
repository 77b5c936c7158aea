namespace Nelvora.Game.Outside;

/// <summary>Tells from which advertisement a player has come.</summary>
public interface IAppsFlyerService
{
    void Initialize(bool isTrackingAuthorized);

    /// <summary>Returns false if there was no answer in time.</summary>
    Task<bool> WaitForAttributionDataAsync(int timeoutMs);
}

/// <summary>Messages that reach the player while the game is closed.</summary>
public interface IOneSignalService
{
    void Initialize();
}
