using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>Clouds that close over one area and open to the next. At the end, a sky closes behind them and hides the gaps.</summary>
internal sealed class AreaClouds : Component
{
    /// <summary>How long the clouds take until they are closed.</summary>
    public const float MeetSeconds = 0.38f;

    private const float PartSeconds = 0.5f, Away = 1700;

    /// <summary>The distance of the sky from the middle when the clouds set out.</summary>
    private const float SkyAway = 4000;

    /// <summary>How far the clouds sink on their way. Half of that happens before they reach the middle.</summary>
    private const float FarWay = 800, NearWay = 1900;

    /// <summary>The places of the clouds when they are closed, and how wide they are.</summary>
    private static readonly (float X, float Y, float Width)[] FarPlaces =
    [
        (-330, 1130, 760), (300, 1090, 820), (-60, 1000, 900), (-470, 760, 820),
        (440, 800, 760), (60, 700, 860), (-430, 430, 700), (170, 400, 900), (-190, 190, 860),
        (470, 480, 760), (-560, 130, 700), (560, 160, 720), (200, -60, 900), (-210, -240, 880),
        (-520, -170, 760), (560, -190, 700), (-330, -470, 760), (390, -500, 820),
        (30, -620, 860), (-470, -840, 800), (420, -880, 760), (-80, -1080, 900), (420, -1160, 800),
    ], NearPlaces =
    [
        (-420, 1240, 1000), (470, 1260, 1100), (-620, 930, 1000), (640, 960, 900), (-700, 560, 900), (700, 620, 1000), (-790, 170, 960),
        (800, 250, 900), (-760, -260, 1000), (780, -150, 960), (-640, -620, 960), (650, -560, 1000), (-540, -980, 1100), (560, -1010, 1000),
        (0, -1290, 1100), (10, 1230, 900),
    ];

    private readonly Image[] _far = Clouds(FarPlaces), _near = Clouds(NearPlaces), _all;
    private readonly SceneObject _farLayer, _nearLayer;
    private readonly Image _sky = Group(0, 0).Fill().Add(new Image());
    private readonly Mask _window;

    public AreaClouds()
    {
        var window = GameHost.Current.Part<CanvasRenderer>().ScreenUnits;
        var clouds = Group(0, 0, _farLayer = Group(0, 0, [.. _far]).At(0, 0), _nearLayer = Group(0, 0, [.. _near]).At(0, 0)).At(0, 0);
        clouds.Transform.LocalScale = new(MathF.Max(window.X / CanvasRenderer.DesignWidth, window.Y / CanvasRenderer.DesignHeight));
        var sky = Group(0, 0, _sky).Fill();
        _window = sky.Add(new Mask());
        _all = [.. _far, .. _near];
        Group(0, 0, sky, clouds).Fill().With(this);
    }

    /// <summary>Gives the clouds the light of the area that they hide; the distant ones get more of it.</summary>
    public void Tint(IslandLook place)
    {
        foreach (var (clouds, light, share) in ((Image[], string, float)[])[([.. _far, _sky], place.Sky[2], 0.62f), (_near, place.Sky[3], 0.5f)])
            Array.ForEach(clouds, cloud => cloud.Tint = Color.Lerp(Color.White, Color.Hex(light), share));
    }

    /// <summary>The clouds come from all sides. From then on they pass by.</summary>
    public void Gather()
    {
        SceneObject.Active = true;
        foreach (var (layer, way) in ((SceneObject, float)[])[(_farLayer, FarWay), (_nearLayer, NearWay)])
            _ = PartMotion.Of(layer).Offset(new Vector2(0, -way / 2), MeetSeconds + PartSeconds).From(new Vector2(0, way / 2)).Ease(Ease.Linear);
        Move.Value(1, 0, MeetSeconds, Spread).Ease(Ease.InOutSine).For(SceneObject);
    }

    /// <summary>The clouds leave from the middle.</summary>
    public void Part() => Move.Value(0, 1, PartSeconds, Spread).Ease(Ease.InOutSine).For(SceneObject);

    /// <param name="share">1 when nothing is seen of them.</param>
    private void Spread(float share)
    {
        foreach (var cloud in _all)
            Placing.RectOf(cloud).MotionOffset = share * Aside(cloud);
        _window.Oval = new Oval(Vector2.Zero, new Vector2(share * SkyAway), IsWindow: true);
    }

    private static Image[] Clouds((float X, float Y, float Width)[] places) =>
        [.. places.Select(static cloud => Icon("cloudBank", cloud.Width).At(cloud.X, cloud.Y))];

    /// <summary>Out of sight, away from the middle.</summary>
    private static Vector2 Aside(Image cloud) => Away * Vector2.Normalize(Placing.RectOf(cloud).AnchoredPosition);
}
