/*
 * Shows the current price of a ticket and sells it. EachFrame follows the price as it changes, and
 * Skip reports the click, tries to pay and, on success, adds the ticket in the same saved step. If
 * the coins don't suffice, it reports that and opens the store instead.
 */
using Data.DataBaseNS;
using Modules.Core.Scripts.Stats;
using Nelvora.Game.Analytics;
using Nelvora.Game.Calendar;
using Nelvora.Game.Store;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using UI.ScreenNS.DailyQuestLobbyScreenNS.DailyPuzzleV2;
using static Nelvora.Game.Presentation.Theme.Pieces;

/// <summary>Sells a ticket for coins. The longer one has waited, the less it costs.</summary>
public sealed class DailyPuzzleSkipButton : GameView, IEachFrame
{
    public const float HeightInPopup = 170;

    private readonly LocalizedText coinsAmountText;
    private readonly bool _isInPopup;
    private AppCycleAnalyticsService _analytics = null!;
    /// <summary>
    /// Starts at a value that no real price should have, so the first frame writes the label.
    /// </summary>
    private int _price = -1;

    public DailyPuzzleSkipButton(bool isInPopup)
    {
        _isInPopup = isInPopup;
        if (isInPopup)
        {
            Group(
                740,
                HeightInPopup,
                PriceButton("Get a ticket", Skip, out coinsAmountText, width: 740, height: HeightInPopup, icon: "ticket").Bottom(0))
                .With(this);
        }
        else
        {
            var words = coinsAmountText = SideButtonLabel("", Green);
            Group(176, 240, SideButton("ticket", words, Skip, Green).Bottom(0)).With(this);
        }
    }

    [Inject]
    public void Construct(AppCycleAnalyticsService analytics) => _analytics = analytics;

    public void EachFrame()
    {
        // The label is rewritten only when the price differs from the one shown, which spares a
        // new text in each frame.
        if (!BlueHeartsSystemData.IsBlueLivesFull && BlueHeartsSystemData.CalculatePrice() is var price && price != _price)
            coinsAmountText.SetNonLocalizedText((_isInPopup ? "" : "<sprite=coin> ") + (_price = price));
    }

    public void Skip()
    {
        DailyPuzzleAdsHolder.ReportClick(_isInPopup, DailyPuzzleViewClickType.Skip_cooldown);
        SignalBus.Get<DailyPuzzleSkipButtonClickSignal>().Invoke();
        // A click can come after the tickets have refilled; it is reported, but nothing is sold.
        if (BlueHeartsSystemData.IsBlueLivesFull)
            return;
        // Read once, so the price charged, the price reported and the price in the out-of-coins
        // report are the same even if it drops meanwhile.
        var price = BlueHeartsSystemData.CalculatePrice();
        var isPaid = false;
        // The coins are gone and the ticket is there, or neither.
        BaseData.SaveOrUndo(() =>
        {
            // The spending report is handed over as a callback, so TryUseCoin decides when it is
            // sent. The result is kept outside the lambda because the code after the save needs
            // it.
            isPaid = PlayerData.TryUseCoin(price, () => ReportSpent(price));
            if (!isPaid)
                return;
            BlueHeartsSystemManager.AddBlueLife();
            BlueHeartsSystemData.UpdateRefillTime();
        });
        if (isPaid)
            return;
        _analytics.SendOutOfCoins(InventorySpendReason.TicketCooldownSkip, price);
        new OutOfCoinsStoreCommand(OpenStoreReason.TicketTimer).Execute();
    }

    private void ReportSpent(int price) => _analytics.SendSoftCurrencyStat(
        InventorySpendType.Coin, InventorySpendSource.Coin, InventorySpendReason.TicketCooldownSkip,
        price, price, new() { ["game_state"] = "DAILYQUEST" });
}
