using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Features.Store.Screens;
using Nelvora.Game.Lives;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Nelvora.Features.Tests.EventDay;

/// <summary>Prices of coins are asked in many places, and some lie over the lobby or instead of it.</summary>
public sealed class OutOfCoinsTests
{
    private const string Buy = "Buy \uFFFC ";

    /// <summary>Each with the way there, something that is seen there, what asks for coins, and the button with the price.</summary>
    private static readonly (SequenceKind Place, string Way, string Sight, Action Ask, string? Price)[] Places =
    [
        (SequenceKind.MiniGame, "PickingGameIconViewController", "tile 0,0", SignalBus.Get<OutOfHammersCurrencyTriggerSignal>().Invoke, Buy + "20"),
        (SequenceKind.MiniGame, "MergeChainGameIconViewController", "Plant", SignalBus.Get<OutOfEnergyTriggerSignal>().Invoke, Buy + "120"),
        (SequenceKind.Vanity, "island", "Build", LeaveIslandsShop, null),
        (SequenceKind.Album, "Album", "Grand prize", () => new ShowNoLivesLeftPopupCommand(isOutOfLives: false).Execute(), "Refill"),
    ];

    [Fact]
    public void WhoLacksCoinsComesToTheStore_AndBackToTheSamePlace()
    {
        using var events = new EventGame(level: 45, day: 8);
        new Visitor(events).Close();
        PlayerData.Coin = 0;
        LifeSystemData.CurrentLifeCount = 2;
        foreach (var (place, way, sight, ask, price) in Places)
        {
            events.TapUntil(
                () => events.Get<IActionSequencerService>().IsActive(place) && events.Finger.Sees(sight),
                "Tap to continue", "Claim", "Tap to open", "Open", "Continue", "OK", way, "hand", "close", "Home");
            events.Game.Host.Run(2);
            ask();
            events.Game.Host.Run(1);
            if (price != null)
                events.Tap(price);
            events.Until(static () => UIContainer.Instance!.screenManager!.IsScreenActive(NewStorePopUp.ScreenName));
            events.Game.Host.Run(1);
            events.Tap("close");
            events.Game.Host.Run(1);
            Assert.True(events.Finger.Sees(sight) && events.Get<IActionSequencerService>().IsActive(place), way);
            events.TapUntil(() => events.Get<IActionSequencerService>().IsActive(SequenceKind.Lobby), "close", "Home");
        }
    }

    /// <summary>It closes before its offer opens, which only comes to players of some days.</summary>
    private static void LeaveIslandsShop()
    {
        SignalBus.Get<VanityIslandCloseStoreSignal>().Invoke();
        new OutOfCoinsStoreCommand(OpenStoreReason.PromotionsOutOfCoins).Execute();
    }
}
