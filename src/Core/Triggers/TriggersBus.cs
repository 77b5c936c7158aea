/*
 * Turns typed signals into named triggers. InitializeAsync binds signal types to names and
 * subscribes OnSignal to each; from then on listeners register by name, and OnSignal passes a sent
 * signal's name to them, then reports it as a metric. Two dictionaries carry this: one leads from
 * name to type for Listen, the other from type to name and listeners for OnSignal. Listeners must
 * register after InitializeAsync, because until then no name is known.
 */
using Modules.Booster.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.TriggerResolver;

public interface ITriggerListener
{
    void OnTriggerInvoked(string triggerName);
}

/// <summary>Moments of the game by the names that the backend's offers use.</summary>
public interface ITriggersBus
{
    void Listen(ITriggerListener listener, IEnumerable<string> triggers);
    void ListenToAll(ITriggerListener listener);
    void UnListen(ITriggerListener listener);
}

/// <summary>
/// The list is the live one: Listen and UnListen change it in place.
/// </summary>
public sealed record SignalData(string Name, List<ITriggerListener> Listeners);

public static class TriggersConst
{
    public const string AppLoad = "AppLoad", LobbyReturn = "LobbyReturn", OutOfHammers = "outOfHammers", OutOfEnergy = "OOE";
}

public sealed class TriggersBus(ILogger logger, IMetricsReporter metricsReporter) : ITriggersBus, IService
{
    private readonly Dictionary<Type, SignalData> _signals = [];
    private readonly Dictionary<string, Type> _triggerNameToSignal = [];

    public Task InitializeAsync()
    {
        Bind<ExecuteAppLoadTriggerSignal>(TriggersConst.AppLoad);
        Bind<ReturnFromBackgroundSignal>("BackFromBackground");
        Bind<ReturnToLobbySignal>(TriggersConst.LobbyReturn);
        Bind<OutOfCoinsSignal>("OOC");
        Bind<OutOfLivesSignal>("OOL");
        Bind<OutOfLivesCloseClickedSignal>("ool_popup_closed");
        Bind<IAPCompletedPopupClosedSignal>("iap_closed");
        Bind<StoreCloseClickedSignal>("store_closed");
        Bind<StoreOpenedSignal>("store_opened");
        Bind<EnterLeaderboardSignal>("enter_leaderboard");
        Bind<EnterNelvoPlaceSignal>("enter_nelvoplace");
        Bind<EconomyCoinMigratedSignal>("economy_coin_migrated");
        Bind<OutOfVanityTokensTriggerSignal>("OOVT");
        Bind<AddMoreVanityTokensSignal>("AddVanityTokens");
        Bind<OutOfHammersCurrencyTriggerSignal>(TriggersConst.OutOfHammers);
        Bind<PickingStageEligibleToCompleteSignal>("pickingStageEligible");
        Bind<OutOfEnergyTriggerSignal>(TriggersConst.OutOfEnergy);
        // The enum members' own names become part of the trigger names, so renaming a member
        // changes what listeners must ask for.
        foreach (var kind in Enum.GetValues<BoosterType>())
            Bind($"{kind}Button", BoosterSignalMapper.ToSignal(kind));
        foreach (var kind in Enum.GetValues<PreBoosterKind>().Where(kind => kind != PreBoosterKind.None))
            Bind($"{kind}Button", PreBoosterMapper.ToSignal(kind));
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        // Names and listeners stay in the dictionaries; they are only cut off from SignalBus, so
        // listeners hear nothing more.
        foreach (var type in _signals.Keys)
            SignalBus.Get(type).Unsubscribe(OnSignal);
        return Task.CompletedTask;
    }

    /// <summary>
    /// An unknown name is logged and skipped, and the other names still count. Listening twice to a
    /// name adds two entries, and so two calls per signal.
    /// </summary>
    public void Listen(ITriggerListener listener, IEnumerable<string> triggers)
    {
        foreach (var name in triggers)
        {
            if (_triggerNameToSignal.TryGetValue(name, out var type))
                _signals[type].Listeners.Add(listener);
            else
                logger.Error(
                    $"Trying to listen to trigger {name} but it's not supported. Might lead to poor user experience for triggered items such as promotions");
        }
    }

    public void ListenToAll(ITriggerListener listener)
    {
        foreach (var data in _signals.Values)
            data.Listeners.Add(listener);
    }

    /// <summary>
    /// Removes one entry per trigger, so a listener that was added twice stays on once.
    /// </summary>
    public void UnListen(ITriggerListener listener)
    {
        foreach (var data in _signals.Values)
            data.Listeners.Remove(listener);
    }

    private void Bind<T>(string name) where T : ISignal => Bind(name, typeof(T));

    /// <summary>
    /// A type can carry one name: binding it again would replace the name and drop the listeners
    /// gathered so far, so the mappers must give each kind a type of its own.
    /// </summary>
    private void Bind(string name, Type signalType)
    {
        _signals[signalType] = new SignalData(name, []);
        _triggerNameToSignal[name] = signalType;
        SignalBus.Get(signalType).Subscribe(OnSignal);
    }

    /// <summary>Walks a copy: listeners listen again while they are called.</summary>
    private void OnSignal(ISignal signal)
    {
        var data = _signals[signal.GetType()];
        foreach (var listener in data.Listeners.ToArray())
            listener.OnTriggerInvoked(data.Name);
        // Sent even if nobody listens, but not if a listener throws, since that ends the method
        // first.
        metricsReporter.Send("client_triggers_triggered", new MetricDimension("source", data.Name));
    }
}

[RootInstaller]
public sealed class TriggerResolverInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<TriggersBus>().AsInterfaces().Single();
}
