/*
 * Walks a fail screen flow through three contents, of which a theory says which apply, and checks
 * that the leave button acts and the level is concluded once, after the last applying content was
 * shown and not before.
 */
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Analytics;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens.Fail;
using Nelvora.Game.StartUp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class FailScreenFlowTests
{
    [Theory]
    [InlineData("", 1)]
    [InlineData("a", 1)]
    [InlineData("ac", 2)]
    [InlineData("abc", 3)]
    public void TheButtonActsWhenAllThatAppliesHasBeenShown_Once(string applying, int presses)
    {
        GameParts.MakeKnown();
        using var host = new GameHost();
        var (left, concluded) = (0, 0);
        void Conclude() => concluded++;
        SignalBus.Get<LevelConcludedSignal>().Subscribe(Conclude);
        var flow = new FailScreenContentFlow([.. "abc".Select(name => new Loss($"{name}", applying.Contains(name)))]);
        var button = new LeaveLevelButton(ButtonType.QUIT, static click => Button("Quit", click), () => left++);
        flow.Initialize();
        flow.ActivateNextStep();
        foreach (var name in applying)
        {
            // Checked ahead of each press, so a button that leaves while a content is still
            // waiting fails here.
            Assert.Equal((0, $"{name}"), (left, flow.GetCurrentContentFlowName()));
            flow.ActivateNextStep(button);
        }
        // Two presses more than needed are made. With "ac", where 2 suffice, i runs from 2 to 3,
        // which makes 4 presses in all.
        for (var i = applying.Length; i < presses + 2; i++)
            flow.ActivateNextStep(button);
        SignalBus.Get<LevelConcludedSignal>().Unsubscribe(Conclude);
        Assert.Equal((1, 1), (left, concluded));
    }

    private sealed class Loss(string name, bool applies) : FailScreenContent(Picture("bomb"), "")
    {
        public override bool ShouldDisplay() => applies;
        public override string GetName() => name;
    }
}
