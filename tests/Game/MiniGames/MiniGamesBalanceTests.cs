/*
 * Checks how much currency an event begins with when an earlier one left some, and how many states
 * stay in the balance data. The test stores a state for "first", creates one for "second", and
 * reads the outcome from both the returned state and the shared data.
 */
using Core.Data.Runtime;
using Nelvora.Game.MiniGames;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.MiniGames;

public sealed class MiniGamesBalanceTests
{
    private readonly MiniGamesBalanceData _balance = new(new DataModelDirtyObserver(), null!, new FakeLogger()) { Data = new MiniGamesDataModel() };

    /// <summary>Of one series only the latest event is kept; events without a series have nothing to do with each other.</summary>
    [Theory]
    [InlineData("summer", true, 7, 7, 1)]
    [InlineData("summer", true, 3, 5, 1)]
    [InlineData("summer", false, 7, 5, 1)]
    [InlineData(null, true, 7, 5, 2)]
    public void WhatIsLeftGoesOnToTheNextEventOfASeries(string? series, bool moves, int left, int begins, int kept)
    {
        _balance.SetState("first", new MiniGameLiveOpDataModel { ParentId = series, Currency = left });
        var settings = new MiniGameGeneralSettings { InitialCurrency = 5, MoveCurrencyBetweenComboEvents = moves };
        // Within a series the larger amount counts, not the sum: 7 left against an initial 5
        // begins with 7, and 3 left begins with 5.
        var state = _balance.CreateNewState(new MiniGameLiveOpData { EventId = "second", ParentEventId = series, Config = new(settings, null) });
        Assert.Equal((begins, kept), (state!.Currency, _balance.Data.MiniGames!.Count));
        Assert.Same(state, _balance.GetState("second"));
    }
}
