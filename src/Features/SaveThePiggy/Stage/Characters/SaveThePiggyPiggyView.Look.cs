/*
 * Builds the piggy's figure and the scenarios for its moods, its win and its ways to lose, from
 * small commands such as Hop, Stretch and Land. The commands move only the picture: _pose carries
 * jumps and flights, and _shape within it is stretched and wobbles, so both can run at once. They
 * work relative to the physics body, whose Position they read when they are played. Some leave the
 * picture displaced or enlarged and rely on a later one to put it back, so their order in a
 * scenario matters.
 */
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Physics;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;

public sealed partial class SaveThePiggyPiggyView
{
    private const float Width = 256, Height = 246, Leap = 240;

    /// <summary>
    /// Its offset is measured from the body's place; zero means that the piggy stands where the
    /// physics has it.
    /// </summary>
    private readonly SceneObject _pose;
    private readonly RectTransform _shape;
    private readonly Image _figure;
    private readonly ParticleSystem _smoke = Smoke(), _drops = Drops(), _stars = Sparkles(260);
    private readonly ScenarioBase _idleScenario, _dieHazardScenario, _dieEvaporateScenario,
        _dieWetScenario, _dieOutOfBoundsScenario, _stungScenario, _winBelowRoofScenario;
    /// <summary>
    /// Each entry is a complete scenario of its own, and not a step of a longer one.
    /// </summary>
    private readonly List<ScenarioBase> _dieScenario, _worriedScenario, _winScenario;
    /// <summary>
    /// Where the parent stood among its siblings before the flight at the screen; valid only
    /// between the two calls of ComeBeforeTheLand.
    /// </summary>
    private int _placeOfCharacters;

    public SaveThePiggyPiggyView()
    {
        SceneObject calm, worried, scared, happy, stung, splat, dizzy, sooty, ring, effects;
        var faces = Group(Width, Height,
            calm = Face("Calm"), worried = Face("Worried"), scared = Face("Scared"), happy = Face("Happy"),
            stung = Face("Stung"), splat = Face("Splat"), dizzy = Face("Dizzy"), sooty = Face("Sooty"));
        // The figure without a face and the ring lie outside the group of faces, so a change of
        // face leaves them as they are. The figure is kept because the soot tints it.
        var body = Group(Width, Height, (_figure = Face("")).SceneObject, faces, ring = Icon("swimRing", 290).At(-4, -62).SceneObject.Off());
        // The body stretches from the feet upwards.
        _shape = Placing.RectOf(body.At(0, 0));
        _shape.Pivot = new Vector2(0.5f, 0);
        var root = Group(0, 0, StageArt.Art(_pose = Group(Width, Height, body), effects = Group(0, 0)));
        root.Add(_body);
        root.With(this);
        body.Add(new Floating(height: 3, seconds: 1.3f, swing: 1.5f));
        effects.Add(_smoke);
        effects.Add(_drops);
        effects.Add(_stars);

        _idleScenario = [Only(calm)];
        _worriedScenario = [[Only(worried), Hop(40, 0.1f)], [Only(scared), Hop(60, 0.12f)]];
        _winScenario =
        [
            [Only(happy), StageArt.Sound("oink"), Hop(150), Hop(110), Meanwhile(Play(_stars)), Hop(150), Hop(70)],
            [Only(happy), StageArt.Sound("oink"), Meanwhile(Turn(_pose, 360, 0.55f)), Hop(Leap, 0.28f), Meanwhile(Play(_stars)), Hop(90), Hop(60)],
        ];
        // Joy without Hop: the picture is squashed three times and wiggles but does not leap up
        // through what is above it.
        _winBelowRoofScenario =
        [
            Only(happy), StageArt.Sound("oink"), Meanwhile(Play(_stars)), Meanwhile(Wiggle(_pose, 9, 0.8f)),
            Stretch(1.1f, 0.84f, 0.11f), Stretch(0.96f, 1.03f, 0.11f),
            Stretch(1.1f, 0.84f, 0.11f), Stretch(0.96f, 1.03f, 0.11f), Stretch(1.1f, 0.84f, 0.11f), Stretch(1, 1, 0.14f),
        ];
        // The piggy needs a moment to understand what has happened.
        _stungScenario = [Only(scared), StageArt.Sound("oink"), Stretch(0.8f, 1.3f, 0.08f), Stretch(1, 1, 0.12f), Pause(0.3f)];
        // Each of these has to bring the pose back to its place itself, by Land or by Run(0),
        // because the flights end far away from it.
        _dieScenario =
        [
            // Blown up like a balloon, and off.
            [
                Only(stung), StageArt.Sound("balloon"), Stretch(1.75f, 1.7f, 0.5f), Stretch(1.6f, 1.8f, 0.15f),
                Call(Whizz), Only(dizzy), Land(), Meanwhile(Play(_stars)), Pause(0.3f),
            ],
            // Against the player's screen, and slowly down it.
            [
                Only(stung), Stretch(1.3f, 0.6f, 0.2f), Meanwhile(Stretch(1, 1, 0.1f)),
                FlyAtScreen(), Only(splat), StageArt.Sound(SoundFxType.BoxDamageCrate),
                Stretch(1.2f, 0.92f, 0.12f), Pause(0.25f), Wobble(), StageArt.Sound("balloon"),
                Meanwhile(Wobble()), SlideDown(), Only(dizzy), Land(), Meanwhile(Play(_stars)), Pause(0.3f),
            ],
            // Flutters here and there, and falls over.
            [
                Only(stung), StageArt.Sound("oink"), Hop(260, 0.16f), Run(-150), Run(170), Run(-110),
                Run(0), Only(dizzy), Meanwhile(Play(_stars)), Turn(_pose, 90, 0.2f), Pause(0.4f),
            ],
            // Straight up, and after a while straight down.
            [
                Only(stung), Stretch(1.35f, 0.55f, 0.2f), Meanwhile(Stretch(0.75f, 1.4f, 0.1f)),
                Shift(_pose, y: 2400, seconds: 0.45f), Pause(0.45f), Only(dizzy), Land(), Meanwhile(Play(_stars)), Pause(0.3f),
            ],
        ];
        // Is flat for a moment, and then throws off the thing on top.
        _dieHazardScenario =
        [
            Only(dizzy), StageArt.Sound(SoundFxType.BoxDamageCrate), Call(() => _body.Enabled = false),
            Stretch(1.7f, 0.22f, 0.07f), Pause(0.75f), Meanwhile(Play(_stars)),
            Call(() => (_body.Kind, _body.Enabled) = (BodyKind.Kinematic, true)), Stretch(0.75f, 1.35f, 0.12f), Stretch(1.12f, 0.9f, 0.1f),
            Stretch(1, 1, 0.1f), Pause(0.3f),
        ];
        // Black with soot, and its feet are hot.
        _dieEvaporateScenario =
        [
            Only(scared), Meanwhile(Play(_smoke)), Hop(480, 0.3f),
            Call(() => _figure.Tint = Color.Hex("4A3A48")), Only(sooty), Meanwhile(Play(_smoke)),
            Hop(230, 0.17f), Hop(150, 0.13f), Hop(90, 0.1f), Hop(60, 0.08f), Hop(60, 0.08f), Pause(0.3f),
        ];
        // A joke: the piggy has had a swimming ring all the time.
        _dieWetScenario =
        [
            Only(scared), StageArt.Sound("splash"), Meanwhile(Play(_drops)), Hop(420, 0.28f),
            Meanwhile(Play(_drops)), Call(() => ring.Active = true), Only(dizzy),
            Stretch(1.15f, 0.8f, 0.1f), Meanwhile(Stretch(1, 1, 0.2f)), Shift(_pose, y: -24, seconds: 0.2f), Pause(0.7f),
        ];
        // The body stays where it fell; PeekIn only shifts the picture back into view.
        _dieOutOfBoundsScenario = [Only(dizzy), Call(PeekIn), Pause(0.9f)];
    }

    private static Image Face(string name)
    {
        var face = Icon("piglet" + name, Width);
        // The empty name is the figure beneath the faces and stays visible; of the faces only the
        // calm one begins switched on.
        face.SceneObject.Active = name is "" or "Calm";
        return face.At(0, 0);
    }

    private BaseCommand Hop(float height, float seconds = 0.18f) => Call(async () =>
    {
        var rect = Placing.RectOf(_pose);
        // A parabola that is 0 at both ends and highest in the middle: Hop(150) is at 112.5 after
        // a quarter and at 150 after half. The seconds are for the way up, so the whole hop takes
        // twice as long. X is kept, so a sideways offset survives.
        await Move.Value(0, 1, 2 * seconds, share => rect.MotionOffset = new Vector2(rect.MotionOffset.X, 4 * height * share * (1 - share)))
            .For(_pose);
    });

    private BaseCommand Stretch(float x, float y, float seconds) => Call(async () =>
        await Move.Value(() => _shape.MotionScale, scale => _shape.MotionScale = scale, new Vector2(x, y), seconds, Mix.Of)
            .Ease(Ease.OutBack)
            .For(_pose));

    /// <summary>Looks where it runs to.</summary>
    private BaseCommand Run(float x) => Call(async () =>
    {
        var rect = Placing.RectOf(_pose);
        // The picture looks to the left, so it is mirrored for a run to the right: from -150 to
        // 170 gives -1. Must be set before the move, as it compares with the old offset.
        rect.MotionScale = new Vector2(x > rect.MotionOffset.X ? -1 : 1, 1);
        // The target's height is 0, so a run also brings the piggy back to the ground.
        await Move.Value(() => rect.MotionOffset, place => rect.MotionOffset = place, new Vector2(x, 0), 0.2f, Mix.Of).For(_pose);
    });

    /// <summary>Falls onto its place from above, and is flat for a moment.</summary>
    private BaseCommand Land() => Call(async () =>
    {
        var rect = Placing.RectOf(_pose);
        _shape.MotionScale = new Vector2(0.9f, 1.1f);
        // Clears the angle left by the flight before; the offset and the stretch are also set
        // anew, so it does not matter where that flight ended.
        rect.MotionAngle = 0;
        await Move.Value(1800, 0, 0.4f, height => rect.MotionOffset = new Vector2(0, height)).Ease(Ease.InQuad).For(_pose);
        // Half a sine wave: in the middle the scale is (1.45, 0.5), and at the end it is back at
        // 1.
        await Move.Value(0, 1, 0.3f, share => _shape.MotionScale = Vector2.One + new Vector2(0.45f, -0.5f) * MathF.Sin(share * MathF.PI))
            .For(_pose);
    });

    /// <summary>The piggy flies in wild loops, like a balloon that loses its air.</summary>
    private async Task Whizz()
    {
        var rect = Placing.RectOf(_pose);
        // Either -1 or 1, so the loops begin to the left or to the right.
        var side = Random.Shared.Next(2) * 2 - 1;
        await Move.Value(0, 1, 1.25f, share =>
        {
            // Squaring the share makes the loops faster towards the end; 15 radians are a little
            // over two turns.
            var (sin, cos) = MathF.SinCos(share * share * 15);
            // Both swings grow with the share, so the flight begins at the piggy's place without a
            // jump and widens as it climbs.
            rect.MotionOffset = new Vector2(side * sin * 420 * share, 900 * share + 260 * share * (1 - cos));
            _shape.MotionScale = Vector2.Lerp(new Vector2(1.65f), new Vector2(0.5f), share);
            // Turns against the loops, by 860 degrees in all; the remainder keeps the angle below
            // a full turn.
            rect.MotionAngle = -side * share * share * 860 % 360;
        }).For(_pose);
        // The loops end at a height of about 1360, so a last dash takes it to 1900, above the 1800
        // from which Land lets it fall.
        await Move.Value(() => rect.MotionOffset, place => rect.MotionOffset = place, new Vector2(0, 1900), 0.15f, Mix.Of).For(_pose);
    }

    private BaseCommand FlyAtScreen() => Call(async () =>
    {
        // Comes first, or the enlarged piggy would fly behind the land. SlideDown undoes it, so
        // the two belong in the same scenario.
        ComeBeforeTheLand(true);
        // The frame's middle is the origin, so the way there is -Position, divided by the scale to
        // turn world units into those of the picture.
        var (rect, middle) = (Placing.RectOf(_pose), -Position / StageArt.Scale);
        await Move.Value(
            0, 1, 0.32f,
            share => (rect.MotionOffset, rect.MotionScale, rect.MotionAngle) = (middle * share, new Vector2(1 + 3.6f * share), 360 * share))
            .Ease(Ease.InQuad)
            .For(_pose);
        // 360 degrees look the same as 0, so this is not seen, and later moves start from a plain
        // angle. The scale stays at 4.6 until SlideDown.
        rect.MotionAngle = 0;
    });

    /// <summary>The eyes roll, and the tongue flaps.</summary>
    private BaseCommand Wobble() => Call(async () =>
    {
        for (var turn = 0; turn < 6; turn++)
        {
            // A negative width mirrors the figure. The last of the six turns has a positive one,
            // so it ends the right way round.
            _shape.MotionScale = new Vector2(turn % 2 == 0 ? -1.2f : 1.2f, 0.92f);
            // The sine is 0 at both ends, so the tilt returns to upright before the next turn
            // swings to the other side.
            await Move.Value(0, 1, 0.13f, share => _shape.MotionAngle = (turn % 2 == 0 ? 6 : -6) * MathF.Sin(share * MathF.PI)).For(_pose);
        }
    });

    private BaseCommand SlideDown() => Call(async () =>
    {
        const float height = 5;
        // Leads 5 units below the lower edge, since the figure is still enlarged. With a half
        // height of 8 and the piggy at -2, the way is -11 and ends at -13.
        var (rect, below) = (Placing.RectOf(_pose), -(_gameCamera!.OrthographicSize + height + Position.Y) / StageArt.Scale);
        await Move.Value(() => rect.MotionOffset, place => rect.MotionOffset = place, new Vector2(rect.MotionOffset.X, below), 0.85f, Mix.Of)
            .Ease(Ease.InQuad)
            .For(_pose);
        // Size and order are put back only after the slide has ended below the edge, where the
        // change does not show.
        rect.MotionScale = Vector2.One;
        ComeBeforeTheLand(false);
    });

    private void ComeBeforeTheLand(bool isBefore)
    {
        // If the player leaves the stage, the piggy may be removed before this runs.
        if (SceneObject.Parent is not { } characters)
            return;
        // Must be read before the index changes, or the way back would be lost.
        if (isBefore)
            _placeOfCharacters = characters.SiblingIndex;
        // Lifts the whole group of characters above the land, since a child cannot leave its
        // parent's place in the order.
        characters.SiblingIndex = isBefore ? characters.Parent!.ChildCount - 1 : _placeOfCharacters;
        // Within the group the piggy goes to the front, and afterwards to the very back, behind
        // the bees and others there.
        SceneObject.SiblingIndex = isBefore ? characters.ChildCount - 1 : 0;
    }

    /// <summary>After it has fallen off the screen, it looks in over the edge.</summary>
    private async Task PeekIn()
    {
        var edge = new Vector2(_gameCamera!.HalfWidth, _gameCamera.OrthographicSize);
        // Keeps 1.2 units from the sides and 0.4 from the upper and lower edges. With half sizes
        // of 5 and 9, a piggy at (1, -12) looks in at (1, -8.6).
        var inside = Vector2.Clamp(Position, -edge + new Vector2(1.2f, 0.4f), edge - new Vector2(1.2f, 0.4f));
        // The offset is the way from the fallen body to that place, in units of the picture.
        var (rect, from, to) = (Placing.RectOf(_pose), Vector2.Zero, (inside - Position) / StageArt.Scale);
        await Move.Value(0, 1, 0.5f, share => rect.MotionOffset = Vector2.Lerp(from, to, share)).Ease(Ease.OutBack).Delay(0.35f).For(_pose);
        _stars.Play();
    }

    /// <summary>
    /// One burst that sprays upwards and is pulled down again. It waits for Play, as the wet
    /// scenario uses it twice.
    /// </summary>
    private static ParticleSystem Drops() => new(new ParticleSettings
    {
        Sprites = [StageArt.Puff],
        Burst = 22,
        Duration = 0.1f,
        Life = (0.5f, 0.9f),
        Speed = (300, 900),
        Direction = (55, 125),
        Gravity = new Vector2(0, -1800),
        Size = (18, 46),
        Area = new Vector2(200, 30),
        Colors = [Color.Hex("D9F7FF"), Color.Hex("7CCBFF")],
    })
    { PlaysAtOnce = false };

    /// <summary>
    /// After the first burst, the rate adds about 8 more puffs over the 0.6 seconds, and without
    /// gravity they drift on upwards.
    /// </summary>
    private static ParticleSystem Smoke() => new(new ParticleSettings
    {
        Sprites = [StageArt.Puff],
        Burst = 9,
        Duration = 0.6f,
        Rate = 14,
        Life = (0.5f, 1),
        Speed = (60, 240),
        Direction = (50, 130),
        Size = (50, 120),
        Area = new Vector2(160, 60),
        Colors = [Color.Hex("5A5068").Fade(0.8f), Color.Hex("8C84A0").Fade(0.7f)],
    })
    { PlaysAtOnce = false };
}
