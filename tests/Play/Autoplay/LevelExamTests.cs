/*
 * Lets a scripted player play whole levels without a hand on the screen, and judges the result by
 * win, time and reason.
 */
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Autoplay;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.Tests.Autoplay;

public sealed class LevelExamTests
{
    /// <summary>The second level needs a ferry. The third one needs a gate and a chest to be opened.</summary>
    [Fact]
    public void AScriptedPlayerWhoKnowsTheWayWinsAndAWanderingOneDoesnt()
    {
        using var exam = new LevelExam();
        foreach (var level in (int[])[1, 8, 12, 37])
        {
            var result = exam.Try(level);
            // Winning just in time isn't enough: with a limit of 100 seconds it must take less
            // than 90.
            Assert.True(result is { IsWon: true } && result.Seconds < result.Limit * 0.9f, $"level {level}: {result}");
        }
        Assert.Equal(HoleGameLoseReason.TimeOver, exam.Try(10, seed: 10).Reason);
    }

    [Fact]
    public void TheScriptedPlayerWinsEvenIfTheWindowLosesTheFocus()
    {
        using var exam = new LevelExam();
        var signals = new Listeners();
        // Takes the focus away whenever an item is consumed, so the player has to go on without
        // it.
        signals.Listen<HoleGameItemConsumedSignal>(static (int _, string _) => GameHost.Current.SetFocus(false));
        var result = exam.Try(1);
        signals.End();
        Assert.True(result.IsWon, $"{result}");
    }
}
