using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.LiveOps.Runtime;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Features.Tests.EventDay;

/// <summary>All events of the players' calendar at once, while days pass in minutes.</summary>
public sealed class EventDayTests
{
    private static readonly string[] Weekly = ["mergeGarden", "treasureDig"];

    [Fact]
    public void EachEventBegins_PaysOnceAndEnds_WhateverHappensToLineAndGame()
    {
        using var events = new EventGame(level: 9);
        WaitForThisWeeks(events);
        events.Change("picnic", "begin");
        events.TapUntil(() => events.Finger.TryTap("Join"), "Continue");
        // Beside so many others its icon has no place of its own.
        events.TapUntil(() => events.Finger.Sees("PicnicIcon") && !events.Finger.Sees("Join"), "More");
        var coins = PlayerData.Coin;
        WinLevel();
        events.CutLines();
        WinLevel();
        events.Restart();
        WinLevel();
        events.Restart();
        WinLevel();
        Assert.Equal(coins + 150, PlayerData.Coin);

        var first = IdsOfThisWeek();
        for (var hours = 0; hours < 8 * 24; hours += 6)
        {
            events.LetPass(TimeSpan.FromHours(6));
            events.Game.Host.Run(0.5f);
        }
        WaitForThisWeeks(events);
        Assert.DoesNotContain(first, events.Get<ILiveOpsService>().IsEventActive);
        // A game that ends before it has noted what it sent begins a new session.
        Assert.DoesNotContain(events.Game.Errors, static error => !error.Contains("reconnecting", StringComparison.Ordinal));
    }

    private static void WaitForThisWeeks(EventGame events) => events.Until(() => Array.TrueForAll(IdsOfThisWeek(), events.Get<ILiveOpsService>().IsEventActive));

    private static string[] IdsOfThisWeek()
    {
        var week = TimeProvider.Current.ServerTimeInMilliseconds / (long)TimeSpan.FromDays(7).TotalMilliseconds;
        return [.. Weekly.Select(name => $"{name}-{week}")];
    }

    private static void WinLevel() => BaseData.SaveTogether(static () => SignalBus.Get<PreLevelWinSignal>().Invoke(9, 10, LevelDifficulty.Normal));
}
