/*
 * Checks the animation helpers that views use. Two of the tests put objects into the world of a
 * GameHost, start a motion, let time pass with Run or RunUntil, and look at the state that is
 * left. xUnit makes a new ViewTests for each case, so each has its own host and clock, and Dispose
 * ends it.
 */
using System.Numerics;
using Nelvora.Core.Views;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Tests.Views;

public sealed class ViewTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0.1f, 0, 0.5f)]
    [InlineData(0.3f, 0, 1)]
    [InlineData(1.2f, 4, 0)]
    [InlineData(1.3f, 4, 0.5f)]
    [InlineData(1.41f, 4, 1)]
    public void LettersPopUpOneAfterTheOther(float time, int letter, float size)
    {
        // With a straight curve, the size is the share of the growth that is over. The rows fit
        // letters that start 0.3 apart and grow for 0.2: letter 4 starts at 4 × 0.3 = 1.2 and is
        // half grown at 1.3.
        var effect = new TmpPopInEffect { letterPopUpCurve = AnimationCurve.Linear(0, 0, 1, 1) };
        Assert.Equal(size, effect.CalculateLetterSize(time, letter), 0.001f);
        Assert.Equal(1.7f, effect.GetAnimationDuration("hello"), 0.001f);
    }

    [Fact]
    public async Task AClipIsAwaitedForWhatIsLeftOfItInGameTime()
    {
        _host.Clock.Scale = 2;
        var animator = new Animator { Speed = 4 }.Add(new Clip("open", 2));
        _host.World.Add(new SceneObject()).Add(animator);
        Assert.Equal((0, 2, 0.5f), (animator.AnimationLength("shut"), animator.AnimationLength("open"), animator.AnimationLength("open", true)));
        var rest = animator.PlayAsync("open", 0.25f);
        Assert.True(_host.RunUntil(() => rest.IsCompleted));
        // Three quarters of a clip of length 2 are left, so 0.75 × 2 = 1.5 on the game's clock.
        // The animator's speed of 4 doesn't shorten the wait.
        Assert.Equal(1.5, _host.Clock.Now, 0.05);
        Assert.True(animator.PlayAsync("open", 1).IsCompletedSuccessfully);
        await rest;
    }

    [Fact]
    public void ATileFliesTurnsAndShowsItsKindAndCanStartAnew()
    {
        var tile = new RotatingTileController
        {
            tileRotator = new Animator().Add(new Clip("Empty", 1), new Clip("TileRotateAnimation", 1)),
            typeContaienr = new SceneObject("kind"),
            tarPos = new Vector3(0, 3, 0),
        };
        var root = new SceneObject("tile").Add(tile.typeContaienr);
        root.Add(tile.tileRotator);
        root.Add(tile);
        _host.World.Add(root);
        tile.RotateCoin();
        Assert.False(tile.typeContaienr.Active);
        _host.Run(1.1f);
        Assert.True(tile.typeContaienr.Active);
        Assert.Equal(3, root.Transform.LocalPosition.Y, 0.01);
        Assert.Equal("TileRotateAnimation", tile.tileRotator.State);
        // A quaternion with a W of 1 or -1 is no rotation at all, so the kind ends upright.
        Assert.Equal(1, MathF.Abs(tile.typeContaienr.Transform.LocalRotation.W), 0.001);
        tile.ResetAll();
        // Time passes after the reset, so a flight that still went on would show in the position.
        _host.Run(0.2f);
        Assert.Equal((Vector3.Zero, "Empty"), (root.Transform.LocalPosition, tile.tileRotator.State));
    }
}
