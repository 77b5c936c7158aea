namespace Modules.OnlineOnlyMode.Service;

/// <summary>One way to find out whether the backend can be reached.</summary>
public interface IInternetReachabilityCheckStrategy : IDisposable
{
    event Action<bool>? OnConnectionStateChanged;
    bool IsConnected { get; }

    /// <summary>Not before the first verdict.</summary>
    bool IsDetermined { get; }
    void Tick();
}
