/*
 * Plays the demo scene by touch through a whole round: a held drag feeds the hole until the goal
 * of 3 is reached, then the button starts again at 0/3.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Demo;

namespace Nelvora.Game.Tests.Demo;

public sealed class DemoTests
{
    [Fact]
    public void ADragLeadsTheHoleToThingsUntilTheGoalIsReached()
    {
        using var host = new GameHost();
        _ = host.Part<Pointer>();
        host.Part<SceneLoader>().Define(new SceneDefinition("Demo", () => DemoScreen.Create(goal: 3)));
        var (finger, input) = (new Finger(host), host.Part<TouchInput>());
        host.Start();
        host.Run(0.2f);
        Assert.True(finger.Sees("0/3"));

        // The finger stays down while the frames run, so the hole keeps being led.
        input.Press(new(200, 300));
        input.MoveTo(new(280, 300));
        Assert.True(host.RunUntil(() => finger.Sees("Well done!")));
        input.Release(new(280, 300));
        host.Run(1);

        finger.Tap("Play again");
        Assert.True(host.RunUntil(() => finger.Sees("0/3")));
    }
}
