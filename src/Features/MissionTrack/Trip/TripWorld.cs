using Nelvora.Engine;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>The land that the duck leaves behind. The further away something is, the slower it sinks.</summary>
internal sealed class TripWorld : Component, IEachFrame
{
    /// <summary>The height above the meadow at which the stars are brightest.</summary>
    private const float Highest = 3000;

    /// <summary>Measures of the clouds that hide the village. When the duck reaches the first cloud, the whole village is below them.</summary>
    private const float BankHeight = 800, FirstClouds = 40, LastGround = CloudPlace.Pitch - 10, VillageSinks = 1.2f;

    /// <summary>
    /// While the duck rises from the first to the second of these heights above the screen's lower edge, the bunny comes up behind it.
    /// </summary>
    private const float StillInTheWay = 660, OutOfTheWay = 860, BunnySize = 380;

    private readonly TripSight _sight;
    private readonly (SceneObject Layer, float Share)[] _layers;
    private readonly SceneObject _stars, _bank, _bunny = Friend("guestBunny", BunnySize, -400), _sails = Icon("tripSails", 206).SceneObject.Turn(22);
    private readonly ScenarioBase _turnSails;

    public TripWorld(TripSight sight)
    {
        _sight = sight;
        SceneObject rainbow = Group(0, 0, Icon("tripRainbow", 1280).SceneObject.Bottom(890)).Fill(),
            clouds = Group(0, 0).Fill(),
            birds = Group(0, 0).Fill();
        Placing.RectOf(rainbow).MotionAlpha = 0.62f;
        for (var i = 0; i < 18; i++)
            clouds.Add(SkyCloud(
                260 + i * 53 % 160,
                0.35f + i % 3 * 0.12f,
                new Vector2(i % 2 == 0 ? 0.02f + i % 4 * 0.05f : 0.98f - i % 3 * 0.06f, 0.34f + i * 0.11f)));
        birds.Add(Bird(92, 780, 28, 9)).Add(Bird(72, 920, 430, 13, phase: 0.4f));
        _layers = [(rainbow, 0.2f), (Landscape("tripMountains", "tripMountains", 430, 650), 0.68f), (clouds, 0.7f), (Village(), VillageSinks), (
            birds, 0.8f)];
        Group(0, 0, [_stars = TripArt.Stars(), .. _layers.Select(static layer => layer.Layer), _bank = Bank()])
            .Fill().Stays().With(this);
        _turnSails = Loop(Steps.Turn(_sails, -360, seconds: 18));
    }

    /// <summary>The sky behind everything else.</summary>
    public static SceneObject Sky() => LitSky(560, [.. ((string[])["3440CF", "4A78F4", "66AEFF", "A6E4FF", "EAFBFF"]).Select(Color.Hex)]);

    protected override void OnStart() => _turnSails.ExecuteSafe();

    public void EachFrame()
    {
        var scroll = _sight.Scroll.Y;
        var height = MathF.Max(scroll.Range - scroll.Position, 0);
        foreach (var (layer, share) in _layers)
            Placing.RectOf(layer).MotionOffset = new Vector2(0, -height * share);
        Placing.RectOf(_bank).MotionOffset = new Vector2(
            0, -BankHeight * (1 - Math.Clamp((height - FirstClouds) / (LastGround - FirstClouds), 0, 1)));
        var duck = _sight.Height - _sight.DepthOf(Placing.RectOf(_sight.Duck).AnchoredPosition.Y);
        // The bunny sits where the duck sets out, and comes up once it has left.
        Placing.RectOf(_bunny).MotionOffset = new Vector2(
            0, -1.1f * BunnySize * (1 - Math.Clamp((duck - StillInTheWay) / (OutOfTheWay - StillInTheWay), 0, 1)));
        Placing.RectOf(_stars).MotionAlpha = Math.Clamp(height / Highest, 0, 1);
    }

    /// <summary>The village, with more grass below it for high windows.</summary>
    private SceneObject Village()
    {
        const float above = 56;
        var grass = Group(12000, above + 4).Bottom(0);
        grass.Add(new Image { Tint = Color.Hex("3BAC4C") });
        return Group(
            0, 0, grass, Landscape("tripVillage", "tripVillageSide", 800, above),
            _sails.Bottom(above + 800 - 186 - 103, 240 - CanvasRenderer.DesignWidth / 2)).Fill();
    }

    /// <summary>The clouds that hide the village, and friends who wave from between them.</summary>
    private SceneObject Bank() =>
        Group(
            0, 0, Landscape("tripBank", "tripBank", 420, 330), _bunny,
            Friend("guestFrog", 360, -100), Landscape("tripBankNear", "tripBankNear", 480)).Fill();

    /// <summary>A friend who stands in the clouds.</summary>
    private static SceneObject Friend(string picture, float size, float x) =>
        Group(0, 0, Figure(picture, size, phase: 0.5f + x / 1000).Bottom(352, x)).Fill();

    private static SceneObject Bird(float size, float above, float x, float seconds, float phase = 0)
    {
        var bird = Icon("tripBird", size).SceneObject.Bottom(above, x);
        bird.Add(new Floating(16, seconds, phase: phase, across: 46));
        return bird;
    }
}
