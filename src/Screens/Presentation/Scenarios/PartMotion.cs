using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.Presentation.Scenarios;

/// <summary>
/// Moves a part away from its place and back, never the place itself. Of each kind only the latest motion runs;
/// when the part is switched off they jump to their ends, so that nothing stays crooked.
/// </summary>
public sealed class PartMotion : Component
{
    private readonly Dictionary<string, Movement> _running = [];
    private float _openness = 1;
    private (Vector3 Middle, float Flatness)? _origin;
    private OvalRim? _rim;

    /// <summary>Half the width and height of the lobby's hole.</summary>
    public static readonly Vector2 LobbyHoleSize = new(206, 87);

    public static Vector3 LobbyHole => InWorld(Screen.ScreenSize * new Vector2(0.5f, 0.497f));
    private static (Vector3, float) FlatLobbyHole => (LobbyHole, LobbyHoleSize.Y / LobbyHoleSize.X);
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

    /// <summary>
    /// Takes the place of another part: starts with that part's position and size, hides it, and moves to its own place,
    /// so that the player sees one thing moving.
    /// </summary>
    /// <param name="other">The part that has represented the same thing until now.</param>
    /// <param name="seconds">The duration.</param>
    /// <param name="leap">How far the path rises above a straight line.</param>
    public Tween<float> TakePlaceOf(SceneObject other, float seconds, float leap = 0)
    {
        Offset(Vector2.Zero, 0).Complete();
        Scale(1, 0).Complete();
        var (place, parent) = (Placing.RectOf(other), Rect.ParentRect!);
        var middle = parent.ToLocal(place.Position);
        var (way, size) = (
            middle - parent.ToLocal(Rect.Position),
            Vector3.Distance(parent.ToLocal(place.ToWorld(Vector3.UnitY)), middle) * place.Size.Y / Rect.Size.Y);
        other.Active = false;
        return ComeFrom(way, size, seconds, leap).Ease(Ease.InOutSine);
    }

    public Tween<float> SpreadFrom(SceneObject source, float seconds, float fromScale)
    {
        Alpha(1, 0).Complete();
        Offset(Vector2.Zero, 0).Complete();
        Scale(1, 0).Complete();
        var parent = Rect.ParentRect!;
        return ComeFrom(parent.ToLocal(Placing.RectOf(source).Position) - parent.ToLocal(Rect.Position), fromScale, seconds);
    }

    private Tween<float> ComeFrom(Vector3 way, float size, float seconds, float leap = 0)
    {
        Go(0);
        return Start("offset", Move.Value(0, 1, seconds, Go));

        void Go(float share)
        {
            Rect.MotionOffset = new Vector2(way.X, way.Y) * (1 - share) + new Vector2(0, MathF.Sin(share * MathF.PI) * leap);
            Rect.MotionScale = new Vector2(float.Lerp(size, 1, share));
        }
    }

    /// <summary>Lets the part leap: it crouches, stretches in the air, and is squashed as it lands.</summary>
    /// <param name="place">The goal in the world.</param>
    /// <param name="beside">The landing place, relative to the goal.</param>
    /// <param name="seconds">The time until the part has landed.</param>
    /// <param name="leap">The height of the leap above the straight way.</param>
    public Tween<float> LeapTo(Vector3 place, Vector2 beside, float seconds, float leap)
    {
        const float leaves = 0.2f, lands = 0.8f, squash = 0.22f, length = 0.18f;
        var parent = Rect.ParentRect!;
        var (to, from, height) = (parent.ToLocal(place), parent.ToLocal(Rect.Position), Rect.Size.Y * Rect.LocalScale.Y);
        var way = new Vector2(to.X - from.X, to.Y - from.Y) + beside;
        return Start("offset", Move.Value(0, 1, seconds, Go)).Ease(Ease.Linear);

        void Go(float share)
        {
            var flight = Math.Clamp((share - leaves) / (lands - leaves), 0, 1);
            // The part is longest right after the take-off and before the landing.
            var stretch = share < leaves ? -squash * MathF.Sin(share / leaves * MathF.PI)
                : share < lands ? length * MathF.Abs(MathF.Sin(2 * flight * MathF.PI))
                : -squash * MathF.Sin((share - lands) / (1 - lands) * MathF.PI);
            Rect.MotionScale = new Vector2(1 - stretch * 0.6f, 1 + stretch);
            Rect.MotionOffset = way * flight + new Vector2(0, 4 * leap * flight * (1 - flight) + stretch * height / 2);
        }
    }

    /// <summary>Crouches, hops, and falls into a hole, where its near rim hides it.</summary>
    /// <param name="hole">Its middle, in the world.</param>
    /// <param name="halfSize">Of the hole, to each side.</param>
    /// <param name="seconds">Until nothing is seen of it.</param>
    /// <param name="leap">So far it rises above the hole, or above its own place if that is higher.</param>
    public Tween<float> LeapInto(Vector3 hole, Vector2 halfSize, float seconds, float leap)
    {
        const float crouches = 0.16f, crouch = 0.16f, smallest = 0.6f;
        var (parent, nearRim) = (Rect.ParentRect!, SceneObject.GetOrAdd<Mask>());
        var way = parent.ToLocal(hole) - parent.ToLocal(Rect.Position);
        var (height, top) = (Rect.Size.Y * Rect.LocalScale.Y, MathF.Max(way.Y, 0) + leap);
        var end = way.Y - halfSize.Y - height * smallest / 2;
        // Thrown so fast, it rises to that top and comes down there.
        var speed = 2 * (top + MathF.Sqrt(top * (top - end)));
        Go(0);
        return Start("offset", Move.Value(0, 1, seconds, Go)).Ease(Ease.Linear);

        void Go(float share)
        {
            var (squash, flight) = (crouch * MathF.Sin(MathF.Min(share / crouches, 1) * MathF.PI), MathF.Max(share - crouches, 0) / (1 - crouches));
            Rect.MotionOffset = new Vector2(way.X * flight, speed * flight - (speed - end) * flight * flight - squash * height / 2);
            Rect.MotionScale = float.Lerp(1, smallest, flight) * new Vector2(1 + squash / 2, 1 - squash);
            // On the way up it may pass in front of the hole. The rim may hide it only while it falls.
            var isFalling = speed < 2 * (speed - end) * flight;
            Rect.MotionAlpha = flight < 1 ? 1 : 0;
            nearRim.Enabled = isFalling && flight < 1;
            nearRim.Oval = Above(hole, halfSize);
        }
    }

    /// <summary>A page comes out of a hole until it covers the screen; without one given, out of the lobby's hole.</summary>
    /// <param name="hole">Its flatness is its height divided by its width.</param>
    /// <param name="seconds">The time until the page covers the screen.</param>
    public Tween<float> Emerge((Vector3 Middle, float Flatness)? hole, float seconds) =>
        Openness(hole ?? FlatLobbyHole, 1, seconds).From(0).Ease(Ease.InQuad);

    /// <summary>A page comes out of what the player has just tapped.</summary>
    public Tween<float> Arrive(float seconds) =>
        Emerge(GameHost.Current.Part<Pointer>().JustClicked is { } place ? (InWorld(place), 1) : null, seconds);

    /// <summary>The page returns to where it came from. If the player closes it before it has fully opened, it turns back from there.</summary>
    public Tween<float> Sink(float seconds) => Openness(_origin ?? FlatLobbyHole, 0, seconds).Ease(Ease.OutQuad);

    protected override void OnDisable()
    {
        foreach (var motion in _running.Values.ToArray())
            motion.Complete();
        _running.Clear();
    }

    private static Vector3 InWorld(Vector2 place) => Screen.ScreenCamera.ToWorld(place);

    /// <summary>An oval with the hole's near rim as its lower end, high enough for all that falls there.</summary>
    private Oval Above(Vector3 hole, Vector2 halfSize)
    {
        const float height = 900;
        var (at, scale) = (Rect.ToLocal(hole), Rect.MotionScale * new Vector2(Rect.LocalScale.X, Rect.LocalScale.Y));
        var middle = new Vector2(at.X, at.Y + (height - halfSize.Y) / scale.Y) - Rect.Rect.Center;
        return new Oval(middle, new Vector2(halfSize.X * MathF.Sqrt(height / halfSize.Y), height) / scale);
    }

    private Tween<float> Openness((Vector3 Middle, float Flatness) hole, float to, float seconds)
    {
        _origin = hole;
        var (mask, at) = (SceneObject.GetOrAdd<Mask>(), Rect.ToLocal(hole.Middle));
        var middle = new Vector2(at.X, at.Y) - Rect.Rect.Center;
        var farthest = (Vector2.Abs(middle) + Screen.ScreenUnits / 2).Length();
        if (_rim == null)
            SceneObject.Add((_rim = new OvalRim()).SceneObject);
        return Start("openness", Move.Value(() => _openness, Show, to, seconds, Mix.Of));

        void Show(float openness)
        {
            _openness = openness;
            // As flat as the hole while it is as small, and round when it is as large as the screen.
            var size = farthest * openness * new Vector2(1, float.Lerp(hole.Flatness, 1, openness * openness));
            mask.Enabled = _rim.SceneObject.Active = openness < 1;
            mask.Oval = new Oval(middle, size);
            _rim.Follow(middle, size);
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
