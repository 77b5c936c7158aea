using Data.DataBaseNS;
using Modules.Core.Scripts.Stats;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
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
    public const float HeightInPopup = 210;

    private readonly LocalizedText coinsAmountText;
    private readonly bool _isInPopup;
    private AppCycleAnalyticsService? _analytics;
    private int _price = -1;

    public DailyPuzzleSkipButton(bool isInPopup)
    {
        _isInPopup = isInPopup;
        if (isInPopup)
        {
            coinsAmountText = Tag("", 190, Orange, 86);
            Group(700, HeightInPopup, Button("Get a ticket", Skip, Green, 700, 170, "ticket").Bottom(0), coinsAmountText.Bottom(138, 270)).With(this);
        }
        else
        {
            coinsAmountText = Tag("", 150, Orange, 72);
            Group(176, 240, SideButton("ticket", "Skip", Skip, Green).Bottom(0), coinsAmountText.Bottom(152, 12)).With(this);
        }
        coinsAmountText.Whole.Add(Icon("coin", 78).Left(-36));
    }

    [Inject]
    public void Construct(AppCycleAnalyticsService? analytics = null) => _analytics = analytics;

    public void EachFrame()
    {
        if (!BlueHeartsSystemData.IsBlueLivesFull && BlueHeartsSystemData.CalculatePrice() is var price && price != _price)
            coinsAmountText.SetNonLocalizedText($"{_price = price}");
    }

    public void Skip()
    {
        DailyPuzzleAdsHolder.TellClick(_isInPopup, DailyPuzzleViewClickType.Skip_cooldown);
        SignalBus.Get<DailyPuzzleSkipButtonClickSignal>().Invoke();
        if (BlueHeartsSystemData.IsBlueLivesFull)
            return;
        var price = BlueHeartsSystemData.CalculatePrice();
        var isPaid = false;
        // The coins are gone and the ticket is there, or neither.
        BaseData.SaveTogether(() =>
        {
            isPaid = PlayerData.TryUseCoin(price, () => TellSpent(price));
            if (!isPaid)
                return;
            BlueHeartsSystemManager.AddBlueLife();
            BlueHeartsSystemData.UpdateRefillTime();
        });
        if (isPaid)
            return;
        _analytics?.SendOutOfCoins(InventorySpendReason.TicketCooldownSkip, price);
        new OutOfCoinsStoreCommand(OpenStoreReason.TicketTimer).Execute();
    }

    private void TellSpent(int price) => _analytics?.SendSoftCurrencyStat(
        InventorySpendType.Coin, InventorySpendSource.Coin, InventorySpendReason.TicketCooldownSkip, price, price, new() { ["game_state"] = "DAILYQUEST" });
}
