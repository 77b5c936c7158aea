/*
 * Draws a duck held up by one balloon per life and animates the balloons as lives come and go. The
 * constructor builds everything in the measures of a duck of size 300, scales it once to the
 * wanted size, and gives Lives the scenarios that show, blow up or burst balloons. A balloon's
 * active flag tells whether that life is left: Keep sets it, Left counts it and PopIfGone checks
 * it. A count of lives always means the first balloons of the array, so the array's order decides
 * which goes last.
 */
using Common.ScenarioEditor;
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>A duck that hangs on a balloon for each of its lives.</summary>
internal sealed class BalloonDuck : Component, IAreYouSureContentItemView
{
    /// <summary>All measures are for a duck of this size: the height with its balloons, and the height of its middle above the lower edge.</summary>
    private const float Drawn = 300, Height = 642, Middle = 118;

    /// <summary>The one in the middle is the last to go.</summary>
    private static readonly (string Picture, float X, float Y, float Turn)[] Kinds =
        [("tripBalloonBlue", -4, 414, 0), ("tripBalloonPink", -134, 350, 13), ("tripBalloonGreen", 126, 356, -13)];

    /// <summary>
    /// Same order as Kinds: with n lives, indexes 0 to n - 1 are up.
    /// </summary>
    private readonly SceneObject[] _balloons;

    /// <param name="size">The duck's size.</param>
    /// <param name="isSmall">If true, the strings are short, so that everything fits into little room.</param>
    public BalloonDuck(float size, bool isSmall = false)
    {
        // Lowers each balloon and the whole height alike: 642 becomes 530.
        var shorter = isSmall ? 112 : 0;
        _balloons = [.. Kinds.Select((kind, index) => Balloon(kind.Picture, kind.X, kind.Y - shorter, kind.Turn, index / 3f))];
        // The duck's picture is 300 high and starts at 118 - 150 = -32, which puts its middle at
        // 118, the height the balloons are reckoned from.
        var body = Group(
            Drawn, Height - shorter, _balloons[2], _balloons[1], _balloons[0],
            Icon("tripDuck", Drawn).SceneObject.Turn(5).Bottom(Middle - Drawn / 2))
            .At(0, 0)
            .Stays();
        // Only the inner group is scaled; the outer one gets the final measures, so that layouts
        // see the real size. Size 78 with short strings gives a scale of 0.26 and a height of
        // about 138.
        body.Transform.LocalScale = new(size / Drawn);
        Group(size, size / Drawn * (Height - shorter), body).With(this);
        // The first entry of each list is for one life, not for none. The decrease lists are
        // nested by the count before and the count left: the third holds the bursts from 3 to 0, 1
        // and 2.
        Lives = SceneObject.Add(new GenericProgressLifeComponent
        {
            idleLifeScenarios = ForEach(left => [Call(() => Keep(left))]),
            increaseLifeScenarios = ForEach(Blow),
            increaseLifeInAirScenarios = ForEach(Blow),
            decreaseLifeScenarios = [.. Enumerable.Range(1, Kinds.Length).Select(before =>
                new ScenarioList([.. Enumerable.Range(0, before).Select(left => Burst(before, left))]))],
        });
    }

    public GenericProgressLifeComponent Lives { get; }
    public int Left => _balloons.Count(static balloon => balloon.Active);

    [Template("BalloonTripStake")]
    public static SceneObject Stake() => new BalloonDuck(140, isSmall: true).SceneObject;

    public void Init(IAreYouSureContentItemData itemData)
    {
        // Data of another kind leaves the balloons as they are.
        if (itemData is GenericProgressAreYouSureContentItemData data)
            Keep(data.Life);
    }

    public void Keep(int left)
    {
        // Zero or less hides all three, and more than three shows all three.
        foreach (var (i, balloon) in _balloons.Index())
            balloon.Active = i < left;
    }

    /// <summary>Sways on its string, which ends at the duck's scarf.</summary>
    private static SceneObject Balloon(string picture, float x, float y, float turn, float phase)
    {
        const float width = 172, height = 226, room = 30, toKnot = 100;
        // Seen from the balloon's middle, y down.
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(turn));
        // The scarf is 26 left of the duck's middle and 60 above it. For the pink balloon with
        // long strings the knot is near (22, 97) and the scarf at (108, 290), so the cord's
        // picture is about 146 wide and 193 high.
        Vector2 knot = new(sine * toKnot, cosine * toKnot), scarf = new(-26 - x, y - 60);
        var size = new Vector2(MathF.Abs(knot.X - scarf.X) + 2 * room, scarf.Y - knot.Y);
        var corner = new Vector2(MathF.Min(knot.X, scarf.X) - room, knot.Y);
        var (from, to) = (knot - corner, scarf - corner);
        // The sign of y turns here, because At counts upwards while the points above count
        // downwards.
        var cord = Group(size.X, size.Y).At(corner.X + size.X / 2, -corner.Y - size.Y / 2);
        // The baked picture's name contains y, so short and long strings of one colour have
        // different names.
        cord.Add(new Image
        {
            Sprite = TripArt.Baked($"cord {picture} {y}", size, 4, canvas =>
            {
                using var line = Paints.Path($"M{from.X} {from.Y} C{from.X} {from.Y + size.Y * 0.4f} {to.X} {to.Y - size.Y * 0.45f} {to.X} {to.Y}");
                canvas.Shape(line, Paints.Line(Color.Hex("4A5FC4"), 4.5f));
            }),
        });
        var swaying = Group(width, height, cord, Icon(picture, height).SceneObject.Turn(turn).At(0, 0)).At(0, 0);
        // Cord and balloon sway as one group, so the knot stays tied; phases of 0, 1/3 and 2/3
        // keep the three out of step.
        swaying.Add(new Floating(3, 3.4f, swing: 1.5f, phase: phase));
        return Group(width, height, swaying).Bottom(Middle + y - height / 2, x);
    }

    private static List<ScenarioBase> ForEach(Func<int, ScenarioBase> make) => [.. Enumerable.Range(1, Kinds.Length).Select(make)];

    private ScenarioBase Blow(int now) => Scenario.Of(
        [.. _balloons.Take(now).SelectMany(static balloon => (BaseCommand[])[Sound(SoundFxType.LotusAppear), Call(() => PopIfGone(balloon))])]);

    /// <summary>
    /// Checked when the step runs, not when the constructor builds the scenario, so a balloon that
    /// is already up doesn't pop in again.
    /// </summary>
    private static Task PopIfGone(SceneObject balloon) =>
        balloon.Active ? Task.CompletedTask : Scenario.Of([Pop(balloon, 0.5f)]).ExecuteCommandsSafe();

    /// <summary>
    /// Goes from the highest index down: from 3 to 1, balloon 2 bursts, then balloon 1, and the
    /// middle one stays.
    /// </summary>
    private ScenarioBase Burst(int before, int left) => Scenario.Of(
        [.. _balloons[left..before].Reverse().SelectMany(
            static balloon => (BaseCommand[])[Sound(SoundFxType.BoxRemoval), Pulse(balloon, 1.35f, 0.16f), Steps.Hide(balloon), Pause(0.15f)])]);
}
