/*
 * Chooses one way to check the backend and passes its results on to the game. Each
 * OnProfileFetchedSignal replaces the strategy, Tick drives it, and Announce turns its event into
 * two signals. DeinitializeAsync drops it, after which IsConnected is false.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Modules.OnlineOnlyMode.Service;

public interface IInternetReachabilityService
{
    bool IsConnected { get; }
}

public sealed class InternetReachabilityCheckStrategyFactory(Container container, IConfigDefaultsService configDefaults)
{
    /// <summary>
    /// One of the two toggles is enough for the socket; with both off, HTTP is used. They are read
    /// at each call, so a changed toggle takes effect with the next profile.
    /// </summary>
    public IInternetReachabilityCheckStrategy Create() =>
        configDefaults.GetToggle("ws_connection_lost_on") || configDefaults.GetToggle("ws_connection_lost_on_exclude_level")
            ? container.Create<WsInternetReachabilityCheckStrategy>()
            : container.Create<HttpInternetReachabilityCheckStrategy>();
}

/// <summary>The one answer to whether the backend can be reached. Before the player's profile has arrived, it can't.</summary>
public sealed class InternetReachabilityService(InternetReachabilityCheckStrategyFactory factory)
    : GameService, IInternetReachabilityService, IInternetConnection, ITickable
{
    private IInternetReachabilityCheckStrategy? _strategy;

    public bool IsConnected => _strategy?.IsConnected ?? false;

    public override Task InitializeAsync()
    {
        Listen<OnProfileFetchedSignal>(ChooseStrategy);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        DropStrategy();
        return base.DeinitializeAsync();
    }

    public void Tick() => _strategy?.Tick();

    private void ChooseStrategy()
    {
        DropStrategy();
        // The new strategy starts undetermined: IsConnected is false until its first result, which
        // is announced even if it equals the last one of its predecessor.
        _strategy = factory.Create();
        _strategy.OnConnectionStateChanged += Announce;
    }

    private void DropStrategy()
    {
        if (_strategy == null)
            return;
        // Detached before it is disposed, so that nothing more is announced for a strategy that
        // has been replaced.
        _strategy.OnConnectionStateChanged -= Announce;
        _strategy.Dispose();
        _strategy = null;
    }

    private static void Announce(bool isConnected)
    {
        SignalBus.Get<InternetStatusChangedSignal>().Invoke(isConnected);
        SignalBus.Get<InternetConnectivityChangedSignal>().Invoke(isConnected);
    }
}
