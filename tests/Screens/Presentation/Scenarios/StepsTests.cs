/*
 * Checks scripts that are put together in code from Steps, and above all what they leave behind
 * when they are cut short, begun again, copied or destroyed with their view. TestView builds its
 * parts and scripts in its constructor, and Open puts it into the world and lets one frame pass. A
 * test then executes a script, advances the clock and reads the parts' offset, scale, alpha and
 * angle through Rect. The view's Calls counter tells whether a script got as far as its Call step.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Nelvora.Game.Tests.Presentation.Scenarios;

public sealed class StepsTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Hiding takes effect within Execute. After the pause of 0.1 s the button pops up; the lid's
    /// shift then begins beside the fade without holding it up, and at the end both have reached
    /// their goals.
    /// </summary>
    [Fact]
    public void StepsFollowEachOtherAndBeginWhatGoesBesideThem()
    {
        var view = Open();
        view.ShowScript.Execute();
        Assert.Equal((false, false), (view.Lid.Active, view.Button.Active));
        _host.Run(0.3f);
        Assert.True(view.Button.Active && !view.Lid.Active);
        _host.Run(0.5f);
        Assert.Equal((new Vector2(0, 120), 0.5f, 1), (Rect(view.Lid).MotionOffset, Rect(view.Button).MotionAlpha, view.Calls));
    }

    [Fact]
    public void AScriptThatIsCutShortLeavesNothingCrooked()
    {
        var view = Open();
        view.ShowScript.Execute();
        _host.Run(0.2f);
        // Makes sure that the button is caught halfway through its pop; otherwise the next check
        // would prove nothing.
        Assert.InRange(Rect(view.Button).MotionScale.X, 0.01f, 0.99f);
        view.SceneObject.Active = false;
        // Switching the view off puts the scale back at once, and the script's last step is never
        // reached.
        Assert.Equal((Vector2.One, 0), (Rect(view.Button).MotionScale, view.Calls));
    }

    /// <summary>
    /// The second run begins while the first is still shifting the lid. Both reach their last step,
    /// hence 2 calls, and the lid must end at its place rather than keep an offset taken from the
    /// middle of a shift.
    /// </summary>
    [Fact]
    public void AScriptThatIsBegunAgainTooEarlyPushesNothingAside()
    {
        List<Exception> failures = [];
        _host.Failed += failures.Add;
        var view = Open();
        view.Shake.Execute();
        _host.Run(0.02f);
        view.Shake.Execute();
        _host.Run(1);
        Assert.Equal((Vector2.Zero, 2), (Rect(view.Lid).MotionOffset, view.Calls));
        Assert.Equal(0, Rect(view.Button).MotionAngle, 0.01f);
        Assert.Empty(failures);
    }

    /// <summary>
    /// Opening widens the page's oval mask and closing narrows it. If the opening went on beside
    /// the closing, the mask would grow in some step, so each width is compared with the one
    /// before.
    /// </summary>
    [Fact]
    public void ClosingAPageWhileItOpensStopsItsAnimation()
    {
        var page = _host.World.Add(new SceneObject("page", new RectTransform()));
        ScenarioBase opening = [Emerge(page)], closing = [Sink(page)];
        opening.Execute();
        _host.Run(0.2f);
        var (mask, seen) = (page.Get<Mask>()!, page.Get<Mask>()!.Oval!.Value.HalfSize.X);
        closing.Execute();
        for (var now = 0f; now < 0.6f; now += 0.02f)
        {
            _host.Run(0.02f);
            Assert.True(mask.Enabled && mask.Oval!.Value.HalfSize.X <= seen);
            seen = mask.Oval!.Value.HalfSize.X;
        }
        Assert.Equal(0, seen);
    }

    /// <summary>
    /// The near rim lies 80 below the hole's middle. Whether the thing comes from below or above,
    /// and at either scale, the lower edge of its mask must stay on that line while the thing
    /// itself moves.
    /// </summary>
    [Theory]
    [InlineData(-600, 1)]
    [InlineData(200, 2)]
    public void AThingThatFallsIntoAHoleIsBehindItsNearRim(float from, float scale)
    {
        var page = _host.World.Add(new SceneObject("page", new RectTransform()));
        var thing = new SceneObject("thing", new RectTransform { SizeDelta = new(100), LocalScale = new(scale), AnchoredPosition = new(50, from) });
        page.Add(thing);
        _ = PartMotion.Of(thing).LeapInto(Vector3.Zero, new(200, 80), seconds: 0.5f, leap: 150);
        var (rims, top) = (new List<float>(), 0f);
        // 24 frames of 0.02 s make 0.48 s, so the last look comes just before the leap of 0.5 s is
        // over.
        for (var frame = 0; frame < 24; frame++)
        {
            _host.Run(0.02f);
            top = Rect(thing).ToWorld(new(0, 50, 0)).Y;
            if (thing.Get<Mask>() is { Enabled: true, Oval: { } seen })
                rims.Add(Rect(thing).ToWorld(new(seen.Middle - seen.HalfSize * Vector2.UnitY, 0)).Y);
        }
        // The mask is on for only part of the way: some frames have it, but not the whole flight.
        Assert.InRange(rims.Count, 3, 18);
        Assert.All(rims, static rim => Assert.Equal(-80, rim, 0.1f));
        Assert.InRange(top, -110, -20);
    }

    [Fact]
    public void AScriptLivesWithTheViewThatHoldsIt()
    {
        var view = Open();
        view.Glow.Execute();
        _host.Run(0.5f);
        // A full turn takes one second, so half a second gives about 180 degrees.
        Assert.InRange(Rect(view.Lid).MotionAngle, 150, 210);
        view.SceneObject.Active = false;
        _host.Run(0.1f);
        Assert.False(Motions.Current.IsMoving(view.Lid));
        // A clone must have as many components as its source, so the scripts are neither lost nor
        // doubled.
        Assert.Equal(view.SceneObject.Components.Count, view.SceneObject.Clone().Components.Count);
        view.SceneObject.DestroyNow();
        Assert.True(view.Glow.IsDestroyed && view.ShowScript.IsDestroyed);
    }

    [Fact]
    public void ALoopInsideAScriptEndsWithTheViewToo()
    {
        var view = Open();
        view.Party.Execute();
        _host.Run(1);
        var calls = view.Calls;
        Assert.InRange(calls, 5, 10);
        Assert.Equal(view.SceneObject.Components.Count, view.SceneObject.Clone().Components.Count);
        view.SceneObject.DestroyNow();
        _host.Run(1);
        // A loop that outlived its view would add at least five calls in this second, as it did in
        // the first. One is allowed for a round already under way.
        Assert.InRange(view.Calls, calls, calls + 1);
    }

    /// <summary>
    /// The effect's lambda counts on the view that built it. A clone therefore needs effects of its
    /// own, or playing them would raise the counter of the source.
    /// </summary>
    [Fact]
    public void ACopyPlaysItsOwnEffects()
    {
        var view = Open();
        var copy = _host.World.Add(view.SceneObject.Clone()).Get<TestView>()!;
        copy.Effects.Play("count");
        copy.Effects.Play("");
        Assert.Equal((0, 1), (view.Calls, copy.Calls));
    }

    private TestView Open()
    {
        var view = new TestView();
        _host.World.Add(view);
        _host.RunFrame(0);
        return view;
    }

    /// <summary>
    /// The cast holds because the parts in these tests are made with a RectTransform.
    /// </summary>
    private static RectTransform Rect(SceneObject part) => (RectTransform)part.Transform;

    private sealed class TestView : Component
    {
        public readonly SceneObject Lid = new("lid", new RectTransform()), Button = new("button", new RectTransform());
        public readonly ScenarioBase ShowScript, Shake, Glow, Party;
        public List<KeyScenarioMap> Effects;

        public TestView()
        {
            new SceneObject("view", new RectTransform()).Add(Lid).Add(Button).With(this);
            ShowScript = [Hide(Lid, Button), Pause(0.1f), Pop(Button), Meanwhile(Shift(Lid, y: 120)), Fade(Button, 0.5f), Call(() => Calls++)];
            // The wiggle runs beside the shifts. The last shift names neither x nor y, and the lid
            // is expected at zero offset afterwards.
            Shake =
            [
                Meanwhile(Wiggle(Button, 10)), Shift(Lid, x: -12, seconds: 0.06f),
                Shift(Lid, x: 12, seconds: 0.08f), Shift(Lid, seconds: 0.06f), Call(() => Calls++),
            ];
            Effects = [new() { ScenarioKey = "count", Scenario = [Call(() => Calls++)] }];
            Glow = Loop(Turn(Lid, degrees: 360, seconds: 1));
            Party = [Show(Lid), Play(Loop(Pause(0.1f), Call(() => Calls++)))];
        }

        public int Calls { get; private set; }
    }
}
