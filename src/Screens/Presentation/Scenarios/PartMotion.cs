using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Scenarios;

/// <summary>
/// Moves a part away from its place and back, never the place itself. Of each kind only the latest motion runs;
/// when the part is switched off they jump to their ends, so that nothing stays crooked.
/// </summary>
public sealed class PartMotion : Component
{
    private readonly Dictionary<string, Movement> _running = [];
    private float _openness = 1;
    private Vector3? _origin;

    public static Vector3 LobbyHole => InWorld(Screen.ScreenSize * new Vector2(0.5f, 0.516f));
    private static CanvasRenderer Screen => GameHost.Current.Part<CanvasRenderer>();

    private RectTransform Rect => Placing.RectOf(this);

    /// <summary>Shows the part, if it is hidden, so that its motion is seen.</summary>
    public static PartMotion Of(SceneObject part)
    {
        var motion = part.GetOrAdd<PartMotion>();
        if (!part.Active)
            part.Active = true;
        return motion;
    }

    public Tween<Vector2> Offset(Vector2 to, float seconds) =>
        Start("offset", Move.Value(() => Rect.MotionOffset, value => Rect.MotionOffset = value, to, seconds, Mix.Of));

    public Tween<Vector2> Scale(float to, float seconds) =>
        Start("scale", Move.Value(() => Rect.MotionScale, value => Rect.MotionScale = value, new Vector2(to), seconds, Mix.Of));

    public Tween<float> Alpha(float to, float seconds) =>
        Start("alpha", Move.Value(() => Rect.MotionAlpha, value => Rect.MotionAlpha = value, to, seconds, Mix.Of));

    public Tween<float> Angle(float by, float seconds) =>
        Start("angle", Move.Value(() => Rect.MotionAngle, value => Rect.MotionAngle = value % 360, Rect.MotionAngle + by, seconds, Mix.Of));

    /// <summary>Twice to each side. However often it begins anew, the part stands straight in the end.</summary>
    public Tween<float> Wiggle(float degrees, float seconds) =>
        Start("angle", Move.Value(static () => 0f, part => Rect.MotionAngle = degrees * MathF.Sin(part * 4 * MathF.PI), 1f, seconds, Mix.Of));

    /// <summary>Falls from above, gives way under its own weight, and swings until it stands.</summary>
    public Tween<float> Land(float fallSeconds)
    {
        const float lands = 0.4f, height = 1500;
        Alpha(1, 0).Complete();
        Go(0);
        return Start("offset", Move.Value(0, 1, fallSeconds / lands, Go)).Ease(Ease.Linear);

        void Go(float share)
        {
            var (fall, swing) = (MathF.Min(share / lands, 1), MathF.Max(share - lands, 0) / (1 - lands));
            var stretch = fall < 1 ? 0.06f : -0.2f * MathF.Cos(swing * 3.5f * MathF.PI) * (1 - swing) * (1 - swing);
            Rect.MotionScale = new Vector2(1 - stretch * 0.6f, 1 + stretch);
            Rect.MotionOffset = new Vector2(0, height * (1 - fall * fall) + stretch * Rect.Size.Y / 2);
        }
    }

    /// <summary>Begins where another part stands, as large as that, hides it, and goes on to its own place: nothing is seen twice.</summary>
    /// <param name="other">What has stood for the same until now.</param>
    /// <param name="seconds">Until it is there.</param>
    /// <param name="leap">So far above the straight way it comes.</param>
    public Tween<float> TakePlaceOf(SceneObject other, float seconds, float leap = 0)
    {
        Offset(Vector2.Zero, 0).Complete();
        Scale(1, 0).Complete();
        var (place, parent) = (Placing.RectOf(other), Rect.ParentRect!);
        var middle = parent.ToLocal(place.Position);
        var (way, size) = (middle - parent.ToLocal(Rect.Position), Vector3.Distance(parent.ToLocal(place.ToWorld(Vector3.UnitY)), middle) * place.Size.Y / Rect.Size.Y);
        other.Active = false;
        Go(0);
        return Start("offset", Move.Value(0, 1, seconds, Go)).Ease(Ease.InOutSine);

        void Go(float share)
        {
            Rect.MotionOffset = new Vector2(way.X, way.Y) * (1 - share) + new Vector2(0, MathF.Sin(share * MathF.PI) * leap);
            Rect.MotionScale = new Vector2(float.Lerp(size, 1, share));
        }
    }

    /// <summary>In an arc, ever smaller, to a place in the world, where it is gone.</summary>
    /// <param name="place">There.</param>
    /// <param name="seconds">Until it is there.</param>
    /// <param name="leap">So far above the straight way it flies.</param>
    public Tween<float> LeapInto(Vector3 place, float seconds, float leap)
    {
        var parent = Rect.ParentRect!;
        var way = parent.ToLocal(place) - parent.ToLocal(Rect.Position);
        return Start("offset", Move.Value(0, 1, seconds, Go)).Ease(Ease.Linear);

        void Go(float share)
        {
            Rect.MotionOffset = new Vector2(way.X, way.Y) * share + new Vector2(0, MathF.Sin(share * MathF.PI) * leap);
            Rect.MotionScale = new Vector2(1 - 0.75f * share * share);
            Rect.MotionAlpha = MathF.Min((1 - share) * 20, 1);
        }
    }

    /// <summary>A page comes out of a place in the world, or out of the lobby's hole, until it covers the screen.</summary>
    public Tween<float> Emerge(Vector3? place, float seconds) => Openness(place ?? LobbyHole, 1, seconds).From(0).Ease(Ease.InQuad);

    /// <summary>A page comes out of what the player has just tapped.</summary>
    public Tween<float> Arrive(float seconds) => Emerge(GameHost.Current.Part<Pointer>().JustClicked is { } place ? InWorld(place) : null, seconds);

    /// <summary>Back to where it came from. Who closes a page before it has opened sees it turn back.</summary>
    public Tween<float> Sink(float seconds) => Openness(_origin ?? LobbyHole, 0, seconds).Ease(Ease.OutQuad);

    protected override void OnDisable()
    {
        foreach (var motion in _running.Values.ToArray())
            motion.Complete();
        _running.Clear();
    }

    private static Vector3 InWorld(Vector2 place) => Screen.ScreenCamera.ToWorld(place);

    private Tween<float> Openness(Vector3 place, float to, float seconds)
    {
        _origin = place;
        var (mask, at) = (SceneObject.GetOrAdd<Mask>(), Rect.ToLocal(place));
        var middle = new Vector2(at.X, at.Y) - Rect.Rect.Center;
        var farthest = (Vector2.Abs(middle) + Screen.ScreenUnits / 2).Length();
        return Start("openness", Move.Value(() => _openness, Show, to, seconds, Mix.Of));

        void Show(float openness)
        {
            _openness = openness;
            (mask.Enabled, mask.Oval) = (openness < 1, new Oval(middle, new Vector2(farthest * openness)));
        }
    }

    private Tween<T> Start<T>(string kind, Tween<T> motion)
    {
        if (_running.Remove(kind, out var former))
            former.Kill();
        _running.Add(kind, motion);
        return motion.For(SceneObject);
    }
}
