namespace Modules.OnlineOnlyMode.Service;

/// <summary>One way to find out whether the backend can be reached.</summary>
public interface IInternetReachabilityCheckStrategy : IDisposable
{
    event Action<bool>? OnConnectionStateChanged;
    bool IsConnected { get; }

    /// <summary>False until the first result.</summary>
    bool IsDetermined { get; }
    void Tick();
}
