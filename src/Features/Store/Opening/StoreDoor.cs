using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Screens;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Promotions.Runtime.Commands;
using Quillfen.Nelvora.TriggerResolver;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Features.Store.Opening;

/// <summary>Opens and closes the store that the configuration has chosen, in the lobby and in a level.</summary>
public sealed class StoreDoor(
    INewStoreService store, NewStoreStatSender reporter, PromotionPopupOrderController order,
    IActionSequencerService actions, IConfigDefaultsService toggles, IGameStateManager game, IAdsManager ads)
    : GameService
{
    /// <summary>A finished level has no banner any more.</summary>
    private static readonly string[] WinScreens = ["WinScreen", "NelvoMasterWinScreen"];

    private readonly HashSet<string> _open = [];

    /// <summary>The last thing that might have led the player to the store, as reports call it.</summary>
    public string LastTrigger { get; private set; } = "";

    private string ScreenName =>
        store.IsDynamicStoreEnable() ? DynamicStorePopUp.ScreenName : store.IsNewStoreEnable() ? NewStorePopUp.ScreenName : StorePopUp.ScreenName;
    private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    public override Task InitializeAsync()
    {
        Listen<StoreWantedSignal>(OnWanted);
        Listen<StoreDoneSignal>(Close);
        Remember<ExecuteAppLoadTriggerSignal>(TriggersConst.AppLoad);
        Remember<ReturnToLobbySignal>(TriggersConst.LobbyReturn);
        Remember<OutOfCoinsSignal>("OOC");
        Remember<OutOfLivesSignal>("OOL");
        Remember<StoreOpenedSignal>("StoreBadgeClicked");
        return Task.CompletedTask;
    }

    private void Remember<T>(string trigger) where T : Signal, new() => Listen<T>(() => { LastTrigger = trigger; });

    private void OnWanted(OpenStoreReason reason, bool isOutOfCoins)
    {
        if (isOutOfCoins)
            OpenForShortage(reason);
        else
            new WishForCoins(this, reason).Execute();
    }

    /// <summary>
    /// Opens the store for a player who has too few coins. A player who leaves it without buying may get another offer. It opens without a
    /// connection, too: some callers wait for it to close, and tapping a price then explains why it can't be bought.
    /// </summary>
    private void OpenForShortage(OpenStoreReason reason)
    {
        var (outOfCoinsNewFlow, purchases) = (toggles.GetToggle("qv_ooc_new_flow"), StoreData.PlayerActivityTrackRecord.buyHistory.Count);
        if (outOfCoinsNewFlow)
            SignalBus.Get<OutOfCoinsSignal>().Invoke();
        actions.AddAction(
            SequenceKinds.Everywhere,
            new RunCallbackGameAction(outOfCoinsNewFlow ? int.MaxValue : 0, () => Open(reason, () =>
            {
                SignalBus.Get<CloseStoreSignal>().Invoke();
                if (!outOfCoinsNewFlow && StoreData.PlayerActivityTrackRecord.buyHistory.Count == purchases)
                    SignalBus.Get<OutOfCoinsSignal>().Invoke();
            })));
    }

    private void Open(OpenStoreReason reason, Action onClosed)
    {
        var screen = ScreenName;
        if (Screens is not { } screens || screens.IsScreenActive(screen))
            return;
        ads.HideBanner();
        SignalBus.Get<OpenStoreSignal>().Invoke();
        screens.OpenScreen(screen, new StoreScreenArguments(reason, () => OnClosed(screen, onClosed))
        {
            // These make way for the store, and the lobby behind them would be seen around it.
            IsInstant = actions.IsActive(SequenceKind.Vanity) || actions.IsActive(SequenceKind.MiniGame),
        });
        if (_open.Add(screen))
            order.IncreaseActiveStoreCount();
        // The older store reports this itself, together with its offers.
        if (screen != StorePopUp.ScreenName)
            reporter.SendOpenMarketStat(StoreData.PlayerActivityTrackRecord.inSale);
    }

    private void Close(CloseStoreReason reason)
    {
        if (Screens is { } screens && _open.FirstOrDefault(screens.IsScreenActive) is { } screen)
            screens.CloseScreen(screen);
        if (reason == CloseStoreReason.UserClose)
            SignalBus.Get<StoreCloseClickedSignal>().Invoke();
    }

    private void OnClosed(string screen, Action onClosed)
    {
        if (_open.Remove(screen))
            order.DecreaseActiveStoreCount();
        if (game.GameState is GameState.NORMALSEQUENCE or GameState.DAILYQUEST
            && Screens is { } screens && !WinScreens.Any(screens.IsScreenActive))
            ads.ShowBanner();
        onClosed();
    }

    /// <summary>A promotion may answer it before the store opens.</summary>
    private sealed class WishForCoins(StoreDoor door, OpenStoreReason reason) : PromotionConsumeDependentCommand
    {
        protected override bool AbortIfPromotionIsConsumed => true;

        protected override void InvokeTrigger()
        {
            if (reason == OpenStoreReason.CoinVisualizer)
                SignalBus.Get<StoreOpenedSignal>().Invoke();
            else
                SignalBus.Get<OutOfCoinsSignal>().Invoke();
        }

        protected override void ExecuteAction() => door.Open(reason, static () => SignalBus.Get<CloseStoreSignal>().Invoke());
    }
}

[RootInstaller]
public sealed class StoreInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<StoreDoor>().AsInterfaces().AsSelf().Single();
        container.Bind<PromotionOutOfCoinsStoreOpenService>().AsInterfaces().Single();
    }
}
