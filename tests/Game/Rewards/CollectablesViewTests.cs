/*
 * Checks when collected rewards set out and arrive, and that coins still waiting are no longer
 * counted once their page is gone. Game time passes only as the tests run the host. Slot gives the
 * view its template, whose scenario notes the starting time in _setOut and then pauses for half a
 * second.
 */
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Rewards.Flights;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Rewards.Runtime;
using System.Numerics;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Nelvora.Game.Tests.Rewards;

public sealed class CollectablesViewTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<double> _setOut = [];

    public CollectablesViewTests() => ShownAlone.In(_host);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void EqualRewardsFlyTogether_AndTheLongestFlightIsAwaited()
    {
        var view = _host.World.Add(new SceneObject("Rewards", new RectTransform())).Add(new CollectablesView { collectableTemplate = Slot });
        _host.RunFrame(0);
        var collecting = view.PlayCollectAnimation(Vector3.Zero, new([Coins(5), new GenericRewardPackData("gold", 1), Coins(7)]));
        // The two coin rewards share one flight and the pack has its own, which makes two starts
        // about half a second apart. The task must still be open after 1.7 seconds and complete by
        // 1.9.
        _host.Run(1.7f);
        Assert.False(collecting.IsCompleted);
        _host.Run(0.2f);
        Assert.True(collecting.IsCompletedSuccessfully);
        Assert.Equal(2, _setOut.Count);
        Assert.InRange(_setOut[1] - _setOut[0], 0.49, 0.55);
    }

    /// <summary>Otherwise the counter would never change again.</summary>
    [Fact]
    public void CoinsAreOnTheirWayFromTheStart_AndNoLongerWhenThePageCloses()
    {
        var view = _host.World.Add(new SceneObject("Rewards", new RectTransform()))
            .Add(new CollectablesView { Purse = new CoinPurse(), collectableTemplate = Slot });
        _host.RunFrame(0);
        view.PlayCollectAnimation(Vector3.Zero, new([new GenericRewardPackData("gold", 1), Coins(7)])).Forget();
        // The pack goes first, yet the coins count from the moment of the call. Seven coins are
        // one heap.
        Assert.Equal(1, CoinsOnTheirWay.Heaps);
        // Destroyed before another frame has run, so the heap has to be taken back without its
        // flight ever ending.
        view.SceneObject.Destroy();
        // Waits until the coins would have started.
        _host.Run(1);
        Assert.Equal(0, CoinsOnTheirWay.Heaps);
    }

    private static GenericRewardData Coins(int amount) => new("basic", 0, (int)GiftType.Coin, amount);

    private CollectableEntityWrapperView Slot()
    {
        // The time is noted when the scenario plays and not when the slot is made, so _setOut
        // holds the actual starts.
        var slot = new CollectableEntityWrapperView { _collectScenario = [Call(() => _setOut.Add(_host.Clock.Now)), Pause(0.5f)] };
        new SceneObject("Slot", new RectTransform()).Add(slot);
        return slot;
    }
}
