/*
 * Checks easings, tweens, sequences, paths and curves, mostly by running a GameHost and reading
 * the value that a motion has written. The Tween helper starts a motion on the shared field
 * _value, and the host's frames move it on. Outcomes are observed through that field, through
 * callbacks that fill a list or counter, and through Done or IsActive. Tolerances cover the fact
 * that time advances in whole frames.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Motion;

public sealed class MotionTests : IDisposable
{
    private readonly GameHost _host = new();
    private float _value;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void EveryEasingGoesFromZeroToOne()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0), 3);
            Assert.Equal(1, ease.At(1), 3);
        }
        // OutBack overshoots its goal before it settles, and a larger last argument makes it
        // overshoot further.
        Assert.True(Ease.OutBack.At(0.6f) > 1 && Ease.OutBack.At(0.6f, 3) > Ease.OutBack.At(0.6f));
        Assert.Equal(0.5f, Ease.InOutCubic.At(0.5f), 3);
    }

    /// <summary>
    /// After 1.25 s, the second pass is a quarter done: 2.5 from the start again, 7.5 on the way
    /// back, or 10 + 2.5 on top. Three passes end at 10 going back and forth, since the third goes
    /// forwards, and at 30 if they add up.
    /// </summary>
    [Theory]
    [InlineData(LoopMode.Restart, 1.25f, 2.5f)]
    [InlineData(LoopMode.BackAndForth, 1.25f, 7.5f)]
    [InlineData(LoopMode.Incremental, 1.25f, 12.5f)]
    public void LoopsGoOnAsTheySay(LoopMode mode, float after, float expected)
    {
        Tween(10, 1).Ease(Ease.Linear).Loop(3, mode);
        _host.Run(after);
        Assert.Equal(expected, _value, 0.25f);
        _host.Run(3);
        Assert.Equal(mode == LoopMode.Incremental ? 30 : 10, _value, 0.01f);
    }

    [Fact]
    public void AnEndlessMotionStillRunsAfterAMonth()
    {
        // That is 2,592,000 s, where neighbouring floats lie 0.25 s apart. Frame times added to
        // such a float would be lost, and the value would stand still. The step is a whole number
        // of passes, so half a second later the value is 5.
        Tween(10, 1).Ease(Ease.Linear).Loop().Step(30 * 24 * 3600);
        _host.Run(0.5f);
        Assert.Equal(5, _value, 0.25f);
    }

    [Fact]
    public void AnAwaitedMotionCompletes_EvenIfItsCallbackFails()
    {
        var errors = new List<Exception>();
        _host.Failed += errors.Add;
        // The callback's exception goes to the host's Failed event and must not fault Done.
        var done = Tween(10, 0.1f).Completed(static () => throw new InvalidOperationException()).Done;
        _host.Run(0.2f);
        Assert.True(done.IsCompletedSuccessfully);
        Assert.Single(errors);
    }

    [Fact]
    public void CompleteJumpsToTheEndAndKillStaysWhereItIs()
    {
        var (target, told) = (new object(), new List<string>());
        var motion = Tween(10, 1).For(target).Completed(() => told.Add("complete")).Killed(() => told.Add("kill"));
        _host.Run(0.1f);
        Motions.Current.Kill(target);
        // Killing completes Done too, so nobody awaits a dead motion forever, but the value stays
        // and Completed isn't called.
        Assert.True(_value is > 0 and < 10 && motion.Done.IsCompleted);
        Assert.Equal(["kill"], told);

        Tween(20, 1).For(target).Completed(() => told.Add("complete"));
        // No frame runs between this and the check, so the jump to 20 and the callback happen
        // within Kill.
        Motions.Current.Kill(target, complete: true);
        Assert.Equal(20, _value);
        Assert.Equal(["kill", "complete"], told);
    }

    [Fact]
    public void ASequenceKeepsItsTimesAndCallsOnceAPass()
    {
        var calls = new List<double>();
        // One pass: up to 10 until 0.5 s, a pause until 1 s, the call, then down to 0 at 2 s. The
        // inserted call adds no length. The second tween must read its start when its turn comes;
        // on creation _value is still 0 and it would never move. Two passes call at 0.2, 1, 2.2
        // and 3 s, hence -1, 1, -1, 3.
        var sequence = Move.Sequence()
            .Append(Tween(10, 0.5f).Ease(Ease.Linear))
            .AppendInterval(0.5f)
            .AppendCall(() => calls.Add(Math.Round(_host.Clock.Now, 1)))
            .Append(Tween(0, 1).Ease(Ease.Linear))
            .InsertCall(0.2f, () => calls.Add(_value > 3 ? -1 : 0))
            .Loop(2);
        Assert.Equal(2, sequence.Duration);
        _host.Run(0.75f);
        Assert.Equal(10, _value, 0.01f);
        _host.Run(0.75f);
        Assert.Equal(5, _value, 0.2f);
        _host.Run(3);
        Assert.Equal([-1, 1, -1, 3], calls);
        Assert.False(sequence.IsActive);
    }

    [Fact]
    public void ASequenceWithinALoopCallsOncePerPass()
    {
        var calls = 0;
        // Only the outer sequence loops, so the inner one has to be ready to call again in each
        // pass. Three passes of 0.2 s fit into the second that follows.
        Move.Sequence().Append(Move.Sequence().AppendInterval(0.1f).AppendCall(() => calls++).AppendInterval(0.1f)).Loop(3);
        _host.Run(1);
        Assert.Equal(3, calls);
    }

    /// <summary>The sequence runs its part, but others may wait for that part alone, or take it to its end.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void APartOfASequenceTellsOnceThatItHasEnded(bool isTakenToItsEnd, bool isStopped)
    {
        var told = 0;
        var part = Tween(10, 0.2f).Completed(() => told++);
        var sequence = Move.Sequence().Append(part);
        _host.Run(0.1f);
        if (isTakenToItsEnd)
            part.Complete();
        if (isStopped)
            sequence.Kill();
        _host.Run(0.3f);
        // Done completes in all three cases. Completed is told once, even if the part was finished
        // early and the sequence runs on past it, and not at all if the sequence was killed.
        Assert.Equal((true, isStopped ? 0 : 1), (part.Done.IsCompleted, told));
    }

    [Fact]
    public void AMotionEndsWithItsObjectAndFollowsItsClock()
    {
        var moved = _host.World.Add(new SceneObject());
        var motion = moved.Transform.To(new Vector3(10, 0, 0), 1);
        var unscaled = Tween(1, 0.5f).Unscaled();
        _host.Clock.Scale = 0;
        _host.Run(1);
        Assert.Equal((0f, 1f), (moved.Transform.Position.X, _value));
        Assert.True(unscaled.IsComplete);
        moved.DestroyNow();
        _host.Run(0.1f);
        Assert.False(motion.IsActive);
    }

    [Fact]
    public void AwaitingGoesOnAfterTheEndAndACancelledTokenEndsIt()
    {
        using var source = new CancellationTokenSource();
        var after = -1f;
        _host.RunFrame(0);
        async Task Work()
        {
            await Tween(10, 5).CancelWith(source.Token);
            after = _value;
        }
        Work().Forget();
        _host.Run(0.5f);
        source.Cancel();
        // No frame runs after Cancel, so the awaiting work has to resume within it. The value
        // reached so far is kept; -1 would mean that the work never went on.
        Assert.InRange(after, 0.1f, 5);
    }

    [Fact]
    public void APathIsWalkedAtAnEvenSpeedThroughItsPoints()
    {
        var path = MotionPath.CatmullRom(Vector3.Zero, new Vector3(1, 0, 0), new Vector3(10, 0, 0));
        // The middle point lies at x = 1, yet half the way is at about 5: progress is measured by
        // length, not by points.
        Assert.Equal(5, path.At(0.5f).X, 0.3f);
        Assert.Equal(10, path.At(1).X, 0.001f);
    }

    [Fact]
    public void ACurvePassesItsKeysAndWraps()
    {
        // The keys are given out of order on purpose. Time 1.5 bounces back to 0.5 and time -0.5
        // loops to 0.5, so both give 2.
        var curve = new AnimationCurve(new CurveKey(1, 4), new CurveKey(0, 0)) { After = WrapMode.PingPong, Before = WrapMode.Loop };
        Assert.Equal([0, 2, 4, 2, 2], new[] { 0, 0.5f, 1, 1.5f, -0.5f }.Select(time => MathF.Round(curve.Evaluate(time), 3)));
        Assert.Equal(3, AnimationCurve.Linear(0, 0, 1, 4).Evaluate(0.75f), 4);
    }

    private Tween<float> Tween(float goal, float seconds) => Move.Value(() => _value, value => _value = value, goal, seconds, Mix.Of);
}
