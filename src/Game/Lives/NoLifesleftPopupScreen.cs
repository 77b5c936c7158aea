/*
 * Runs the popup about missing lives from Activate to Deactivate, with _isOpen letting EachFrame
 * work only in between. Each frame gives lives that are due, then either closes the popup because
 * the player can play or updates the countdown. A refill for coins and the offer's callback both
 * end in OnLifeGained, while the exit button and a closed store share OnExitButtonDown. Construct
 * must run before OnWake, which creates the offer from the injected factory.
 */
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Analytics;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.TriggerResolver.Signals;
using UI.PopUpNs;

namespace Nelvora.Game.Lives;

/// <param name="isOutOfLives">It opened because the player wanted to play.</param>
public sealed class NoLivesLeftPopupScreenArguments(bool isOutOfLives) : ScreenArguments
{
    public bool IsOutOfLives => isOutOfLives;
}

/// <summary>Tells when the next life comes, and sells a full set for coins.</summary>
public sealed partial class NoLifesleftPopupScreen : PopUp, IEachFrame
{
    public const string ScreenName = "NoLifesleftPopupScreen";

    private NoLivesLeftPopupScreenArguments? screenArguments;
    /// <summary>
    /// Starts at -1 so that the first countdown is drawn even if it is 0.
    /// </summary>
    private int _shownSeconds = -1;
    private bool _isOpen;
    private IOfflineService? _offline;
    private ILifeOfferFactory? _offers;
    private ILifeOffer? _offer;

    [Inject]
    public void Construct(IOfflineService? offline = null, ILifeOfferFactory? offers = null) => (_offline, _offers) = (offline, offers);

    private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    public override string GetName() => ScreenName;

    protected override void OnWake()
    {
        base.OnWake();
        _offer = _offers?.Create(OnLifeGained);
        if (_offer != null)
            _ways.Add(_offer.Whole);
    }

    public override void Activate(ScreenArguments? arguments)
    {
        // Other arguments, or none, become null, and the exit button then treats the player as not
        // out of lives.
        screenArguments = arguments as NoLivesLeftPopupScreenArguments;
        base.Activate(arguments);
        ShowTitle(LifeSystemData.CurrentLifeCount < 1 ? "OUT_OF_LIVES" : "MORE_LIVES");
        ShowRefill(GameSettingsData.RefillGoldCost);
        _offer?.Activate();
        GameStatsManager.RefillPopupOpened(PlayerData.Progress);
        ListenWhileOpen<CloseStoreSignal>(OnStoreClosed);
        _isOpen = true;
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        _isOpen = false;
        _offer?.Deactivate();
        base.Deactivate(closeScreenArguments);
    }

    /// <summary>Whoever waits sees the time go by. When a life has come, nothing is in the way any more.</summary>
    public void EachFrame()
    {
        if (!_isOpen)
            return;
        // This call also adds lives that are due, so it must come before CanUseLives. Otherwise
        // the popup would notice a new life only a frame later.
        var seconds = LifeSystemData.GetTimeLeftForClaimLife();
        if (LifeSystemData.CanUseLives())
            Screens?.CloseScreen(ScreenName);
        else if (seconds != _shownSeconds)
            ShowSeconds(_shownSeconds = seconds);
    }

    public void OnRefillButtonDown()
    {
        var price = GameSettingsData.RefillGoldCost;
        if (!PlayerData.TryUseCoin(price))
        {
            Refuse(price);
            return;
        }
        // Must come before the refill: TellClosed reports only while there are no lives, so
        // afterwards the purchase would go unreported.
        TellClosed("life_purchased");
        LifeSystemData.RefillLife(RefillUsageReason.CreateCoinRefill(price));
        OnLifeGained();
    }

    public void OnExitButtonDown()
    {
        Screens?.CloseScreen(ScreenName);
        TellClosed("exit_button");
        // Can still be read after closing, because Deactivate leaves screenArguments as they are.
        if (screenArguments?.IsOutOfLives == true)
            SignalBus.Get<OutOfLivesCloseClickedSignal>().Invoke();
    }

    /// <summary>Coins can't be bought yet: the player is only told.</summary>
    private void Refuse(int price)
    {
        GameStatsManager.OutOfCoins("Refill", price);
        // Without an offline service, the player counts as online and gets the store.
        if (_offline?.IsOffline == true)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.PurchaseUnavailable);
        else
            new OutOfCoinsStoreCommand(OpenStoreReason.Refill).Execute();
    }

    /// <summary>Whoever has lives by now wasn't kept from playing.</summary>
    private static void TellClosed(string reason)
    {
        if (LifeSystemData.CurrentLifeCount < 1)
            GameStatsManager.OutOfLifePopupClosed(reason, GameSettingsData.RefillGoldCost);
    }

    private void OnLifeGained()
    {
        ShowTitle("LIFE_GAINED");
        Screens?.CloseScreen(ScreenName);
    }

    private void OnStoreClosed()
    {
        // If the store brought lives or time without limit, the popup leaves as if by the exit
        // button, including the signal for a player who wanted to play. Otherwise it stays open.
        if (LifeSystemData.CanUseLives())
            OnExitButtonDown();
    }
}
