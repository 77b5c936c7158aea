/*
 * Plays thousands of random moves in a running garden and checks again and again what a sudden end
 * would leave behind. The moves go to the live game as signals, but WorthOfWhatIsLeft never asks
 * that game: it reads the preferences file and builds a second garden from it. Worth on the board
 * plus stored energy must stay at the value taken after the first save. The seed is fixed, so the
 * same choices are drawn in each run.
 */
using Modules.Reward.Scripts.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine.Storage;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.MergeChainGame.Runtime;
using Quillfen.Nelvora.MergeGameEngine.Runtime;

namespace Nelvora.Features.MergeGame.Tests;

/// <summary>A killed game leaves only what was written to the disk.</summary>
public sealed class KilledGardenTests : IDisposable
{
    private const string Energy = "garden_energy";
    private const int Moves = 10_000, BetweenKills = 100;

    private readonly EventGame _events = new(level: 19);
    private readonly Random _random = new(7);

    public void Dispose() => _events.Dispose();

    /// <summary>A seed is worth the energy that it costs. A merged item is worth as much as the items in it.</summary>
    [Fact]
    public void WheneverTheGameIsKilled_BoardWishesAndEnergyAgree()
    {
        _events.Tap(nameof(MergeChainGameIconViewController));
        _events.Until(() => _events.Finger.Sees("Plant"));
        var garden = _events.Game.Host.World.FindAll<MergeChainGameIconViewController>(includeInactive: true)[0].IconData!.Id;
        _events.Get<IDynamicCurrencyService>().SetCurrencyAmount(Energy, 300);
        // The worth is read from the disk, so the board has to be written once before the first
        // value is taken.
        SignalBus.Get<SaveMergeEngineSnapshotSignal>().Invoke(garden);
        var worth = WorthOfWhatIsLeft(garden);
        for (var move = 1; move <= Moves; move++)
        {
            if (_random.Next(10) == 0)
            {
                SignalBus.Get<MergeGameEngineSignals.Click>().Invoke(
                    garden, new ClickData(MergeChainLiveOpConst.MainProducerPosition, ClickSource.Player));
            }
            else
            {
                var from = Any();
                SignalBus.Get<MergeGameEngineSignals.DragStart>().Invoke(garden, new DragData(from, null));
                SignalBus.Get<MergeGameEngineSignals.DragEnd>().Invoke(garden, new DragData(from, Any()));
            }
            if (move % BetweenKills != 0)
                continue;
            Assert.Equal(worth, WorthOfWhatIsLeft(garden));
            _events.Game.Host.Run(0.02f);
        }
        // Without this, a garden that ignores the moves would pass, since its worth doesn't change
        // either. More than 100 of the 300 energy must be gone.
        Assert.True(_events.Get<IDynamicCurrencyService>().GetCurrencyAmount(Energy) < 200, "hardly anything has happened");

        BoardElementPosition Any() => new(_random.Next(7), _random.Next(6));
    }

    private int WorthOfWhatIsLeft(string garden)
    {
        var left = new Preferences(_events.Game.PathOf("preferences.json"));
        var games = JsonConvert.DeserializeObject<MiniGamesDataModel>(left.Get(nameof(MiniGamesBalanceData)))!.MiniGames!;
        var state = JsonConvert.DeserializeObject<MergeChainGameStateData>(games[garden].MiniGameState!)!;
        var found = new SampleGarden(state).Garden;
        try
        {
            // An order counts against the stored board only if nothing blocks it, its item is
            // known and it still isn't completed.
            Assert.DoesNotContain(
                found.OrdersController.Orders,
                order => order.BlockedBy.Count == 0 && found.IsKnown(order.Item) && !found.OrdersController.IsCompleted(order));
            var plants = found.Engine.Board.Query.GetAllItemsEntities(static item => item.itemId.Id!.StartsWith("garden", StringComparison.Ordinal));
            // The subtraction binds tighter than the shift: level 1 gives 1 << 0 = 1, level 3
            // gives 1 << 2 = 4.
            return plants.Sum(item => 1 << found.Engine.EngineAnalyticsDataProvider.GetItemLevel(item.itemId.Id) - 1)
                + (int)JObject.Parse(left.Get(nameof(DynamicCurrencyBalanceData))).SelectToken($"$..{Energy}.amount")!;
        }
        finally
        {
            found.Engine.Deinitialize();
        }
    }
}
