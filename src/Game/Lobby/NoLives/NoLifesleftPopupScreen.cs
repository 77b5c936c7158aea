using Analytics.GameStats;
using Data.DataBaseNS;
using Modules.Core.Scripts.Stats;
using Modules.Level.Scripts.Stats;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.Lives;
using Nelvora.Game.Rewards.Collectibles;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.TriggerResolver.Signals;
using UI.PopUpNs;

namespace Nelvora.Game.Lobby.NoLives;

/// <summary>Tells when the next life comes, and sells a full set for coins.</summary>
public sealed partial class NoLifesleftPopupScreen : PopUp, IEachFrame
{
    private const string ScreenName = ShowNoLivesLeftPopupCommand.PopupName;

    private NoLivesLeftPopupScreenArguments? screenArguments;
    private (int Seconds, int Lives) _shown;
    private bool _isOpen, _isBundleBought;
    private IOfflineService _offline = null!;
    private AppCycleAnalyticsService _analytics = null!;
    private LevelAnalyticsService _levelAnalytics = null!;
    private ILifeOfferFactory _offers = null!;
    private ILifeOffer? _offer;

    [Inject]
    public void Construct(
        IOfflineService offline, AppCycleAnalyticsService analytics, ILifeOfferFactory offers, LevelAnalyticsService levelAnalytics) =>
        (_offline, _analytics, _offers, _levelAnalytics) = (offline, analytics, offers, levelAnalytics);

    /// <summary>Nothing is left to buy here.</summary>
    private static bool HasAll => LifeSystemData.IsLivesFull() || LifeSystemData.IsInLimitlessLife();

    /// <summary>
    /// The time until the next life, and the number of lives. Asking for the time also adds the lives that have come back since, so it comes first.
    /// </summary>
    private static (int Seconds, int Lives) Left => (LifeSystemData.GetTimeLeftForClaimLife(), LifeSystemData.CurrentLifeCount);

    public override string GetName() => ScreenName;

    protected override void OnWake()
    {
        base.OnWake();
        // Also where a level has hidden it: coins are paid here, and lives fly in.
        currencyPanelVisibilitySO = new CurrencyPanelVisibilitySO(new CurrencyPanelVisibility(
            showCoin: true, showLife: true, showLotus: false, showSettings: false, showTopBadges: false, sortingOrder: 0));
        _offer = _offers.Create(OnLifeGained);
        if (_offer != null)
            _ways.Add(_offer.Whole);
    }

    public override void Activate(ScreenArguments? arguments)
    {
        screenArguments = arguments as NoLivesLeftPopupScreenArguments;
        base.Activate(arguments);
        ShowWait(_shown = Left);
        ShowRefill(GameSettingsData.RefillGoldCost);
        _offer?.Activate();
        refillBundleController.TryToActivate();
        _analytics.SendRefillPopupOpenedStat(RewardedAdsConsts.OutOfLives);
        if (LifeSystemData.CurrentLifeCount < 1)
            _levelAnalytics.SendLifeFinished(refillBundleController.Offer);
        GameStatsManager.RefillPopupOpened(PlayerData.Progress);
        ListenWhileOpen<CloseStoreSignal>(OnStoreClosed);
        ShowChoice(true);
        _isOpen = true;
        _isBundleBought = false;
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        _isOpen = false;
        _offer?.Deactivate();
        base.Deactivate(closeScreenArguments);
    }

    /// <summary>Counts the time down while the player waits, and closes the popup when all lives have come back.</summary>
    public void EachFrame()
    {
        if (!_isOpen || _isBundleBought)
            return;
        var left = Left;
        if (HasAll)
            Close();
        else if (left != _shown)
            ShowWait(_shown = left);
    }

    public void OnRefillButtonDown()
    {
        if (!_isOpen)
            return;
        // A video that is still loading must not begin now.
        _offer?.Deactivate();
        var price = GameSettingsData.RefillGoldCost;
        if (PlayerData.Coin < price)
        {
            Refuse(price);
            return;
        }
        BaseData.SaveOrUndo(() =>
        {
            PlayerData.TryUseCoin(price, () => ReportSpent(price));
            ReportClosed("life_purchased");
            var refill = RefillUsageReason.CreateCoinRefill(price);
            LifeSystemData.RefillLife();
            _analytics.SendRefillStat(refill, refillBundleController.Offer);
        });
        OnLifeGained();
    }

    public void OnExitButtonDown()
    {
        if (!_isOpen)
            return;
        Close();
        ReportClosed("exit_button");
        if (screenArguments?.IsOutOfLives == true)
            SignalBus.Get<OutOfLivesCloseClickedSignal>().Invoke();
    }

    /// <summary>The lives are seen to arrive.</summary>
    private async Task FlyHearts()
    {
        _isOpen = false;
        ShowChoice(false);
        ShowLives();
        await Wait.Seconds(CollectibleAnimationManager.Instance?.FlyHearts(_heart.Transform.Position, LifeSystemData.CurrentLifeCount) ?? 0);
        Close();
    }

    private void ReportSpent(int price) =>
        _analytics.SendSoftCurrencyStat(
            InventorySpendType.Coin, InventorySpendSource.Coin, InventorySpendReason.Refill, price, price, additionalParams: null);

    private void Refuse(int price)
    {
        _analytics.SendOutOfCoins(InventorySpendReason.Refill, price);
        if (!_offline.RefuseOffline(FloatingMessageType.PurchaseUnavailable))
            new OutOfCoinsStoreCommand(OpenStoreReason.Refill).Execute();
    }

    /// <summary>A player who has lives by now isn't reported as kept from playing.</summary>
    private void ReportClosed(string reason)
    {
        if (LifeSystemData.CurrentLifeCount < 1)
            _analytics.SendOutOfLifePopupClose(reason, refillBundleController.Offer, LifeSystemData.GetTimeLeftForClaimLife());
    }

    private void OnLifeGained()
    {
        ShowTitle(LifeSystemData.IsLivesFull() ? "LIFE_GAINED" : "You can play on!");
        FlyHearts().Forget();
    }

    private void OnStoreClosed()
    {
        // Who only wanted more lives may have fetched the coins for them.
        if (screenArguments?.IsOutOfLives == false ? HasAll : LifeSystemData.CanUseLives())
            OnExitButtonDown();
    }
}
