/*
 * Tests the list of minigame stages alone in a host, without the rest of the game. One test claims
 * a stage that the list doesn't have, and the other closes or destroys the list while it moves to
 * the next stage. Both guard whoever waits for the list: the signal or the task that reports the
 * end must come even when there is nothing left to show.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Rewards.Flights;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Nelvora.Game.Tests.MiniGames;

public sealed class StageListTests
{
    /// <summary>The backend may have removed a stage while the player looks at the list.</summary>
    [Fact]
    public void AClaimOfAStageThatIsGoneIsStillSeenAndReported()
    {
        using var host = new GameHost();
        ShownAlone.In(host);
        var (list, signals, told) = (new MiniGameStageViewController(new CoinPurse()), new Listeners(), new List<string?>());
        host.World.Add(list.SceneObject);
        list.Initialize(new("dig", 0, 0, [], null, new BindableProperty<TimeSpan>(), 0, false, true, "test"), "dig_popup");
        signals.Listen<MiniGamePopupClickedSignal>(
            (MiniGamePopupClickedPayload click) => told.Add($"{click.PageName} {click.ButtonType} {click.StageIndex}"), "dig");
        signals.Listen<MiniGameStageClaimAnimationFinished>((List<Quillfen.Nelvora.Rewards.Runtime.IGenericRewardData> _) => told.Add("seen"), "dig");
        // The list was initialized without stages, so index 7 matches nothing in it, and there are
        // no rewards to show either.
        SignalBus.Get<MiniGameStageClaimClickedSignal>().Invoke("dig", new(null, 7, default));
        host.RunFrame(0.1f);
        signals.End();
        // Sorted, so either message may come first, but both must come, and once.
        Assert.Equal(["dig_popup claim 7", "seen"], told.Order());
    }

    /// <summary>The next stage waits for the list.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AListThatIsClosedWhileItShowsTheNextStageHoldsNothingUp(bool isWholePopupGone)
    {
        using var host = new GameHost();
        ShownAlone.In(host);
        var (list, errors) = (new MiniGameStageViewController(new CoinPurse()), new List<Exception>());
        // Exceptions that the host catches while it runs frames would otherwise go unnoticed; they
        // are gathered for the last check.
        host.Failed += errors.Add;
        Canvas.Create("canvas").SceneObject.Add(list.SceneObject);
        // Of the twelve stages, 0 to 6 have the first two flags set, and 7 alone has the third.
        var stages = Enumerable.Range(0, 12).Select(static i => new MiniGameStageViewData(i, 1, new([]), i < 7, i < 7, i == 7, "dig")).ToList();
        list.Initialize(new("dig", 7, 0, stages, null, new BindableProperty<TimeSpan>(), 0, false, true, "test"), "dig_popup");
        list.Open();
        host.Run(0.5f);
        var shown = list.CompleteStage(8, isCompleteAllStages: false);
        host.Run(0.1f);
        // The task must still be running here. If it had already ended, closing the list would
        // show nothing.
        Assert.False(shown.IsCompleted);
        // Closing keeps the object and destroying removes it, so the wait may be cut off in two
        // different ways.
        if (isWholePopupGone)
            list.SceneObject.Destroy();
        else
            list.Close();
        host.Run(0.1f);
        Assert.True(shown.IsCompletedSuccessfully);
        Assert.Empty(errors);
    }
}
