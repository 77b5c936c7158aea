using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.Curtain.Scripts;

/// <summary>
/// A hole in what covers the screen. It opens until it is wider than the screen, or closes in from there.
/// What is seen through it lies on its ground, and sinks or rises with that: two pictures never show through each other.
/// At first it is closed: at rest nothing is open, the hole is only painted.
/// </summary>
public sealed class HoleMouth
{
    private const float GulpSeconds = 0.2f;

    private static readonly Vector2 GulpSize = new(1.05f, 0.93f);

    /// <summary>The width of the painted edge, at the sides and above.</summary>
    private static readonly Vector2 PaintedRim = new(15, 10);

    /// <summary>The share of the way to the closed hole from which its ground sinks.</summary>
    private const float SinksFrom = 0.35f;

    /// <summary>The speed is high at the end of the closing and at the beginning of the opening, so that both look like one movement.</summary>
    private static readonly AnimationCurve Closing = new(new(0, 0, 0.4f, 0.4f), new(1, 1, 1.5f, 1.5f)),
        Opening = new(new(0, 0, 1.5f, 1.5f), new(1, 1, 0.9f, 0.9f));

    private readonly Mask _window, _sunk, _walls;
    private readonly OvalRim _rim = new();
    private readonly SceneObject _picture;
    private readonly Vector2 _middle, _size, _inside;

    /// <summary>0 beyond the screen, 1 closed to a hole.</summary>
    private float _closed = 1;

    /// <param name="ground">Fills the screen, and is cut open.</param>
    /// <param name="width">The width of the closed hole, like the height.</param>
    /// <param name="y">The height, seen from the middle of the screen.</param>
    public HoleMouth(SceneObject ground, float width, float height, float y = 0)
    {
        _middle = new Vector2(0, y);
        _size = new Vector2(width, height) / 2;
        _inside = _size - PaintedRim;
        var walls = Group(width, height, _picture = HolePicture(width, height).At(0, 0)).At(0, 0);
        Depth = Group(width, height, walls).At(0, y);
        _window = ground.Add(new Mask { Enabled = false });
        _sunk = Depth.Add(new Mask { Enabled = false });
        // A painted edge would become as wide as the hole does.
        _walls = walls.Add(new Mask { Enabled = false, Oval = new Oval(Vector2.Zero, _inside) });
    }

    /// <summary>The rim of the hole. It is below the ground, and a little narrower.</summary>
    public SceneObject Rim => _rim.SceneObject;

    /// <summary>The visible inside of the hole, in front of the ground.</summary>
    public SceneObject Depth { get; }

    public Tween<float> Close(float seconds) => Move.Value(0, 1, seconds, Cut).Ease(Closing);
    public Tween<float> Open(float seconds) => Move.Value(_closed, 0, seconds, Cut).Ease(Opening);

    /// <summary>Something falls in, behind the near rim, and the hole gulps.</summary>
    public Tween<float> Swallow(SceneObject thing, float seconds, float leap) =>
        PartMotion.Of(thing).LeapInto(Depth.Transform.Position, _size, seconds, leap).Completed(Gulp);

    private void Gulp() => PartMotion.Of(_picture).Scale(1, GulpSeconds).From(GulpSize).Ease(Ease.OutBack, 3).Unscaled();

    /// <summary>Changes the size by equal factors, since a hole twice as large looks one step nearer.</summary>
    private void Cut(float closed)
    {
        _closed = closed;
        _window.Enabled = _sunk.Enabled = _walls.Enabled = Rim.Active = closed != 1;
        var beyond = GameHost.Current.Part<CanvasRenderer>().ScreenUnits.Length() / 2 + MathF.Abs(_middle.Y);
        // While the hole is large, it is round, and hides less.
        var size = new Vector2(beyond * MathF.Pow(_size.X / beyond, closed), beyond * MathF.Pow(_size.Y / beyond, closed * closed));
        _window.Oval = new Oval(_middle, size, IsWindow: true);
        _rim.Follow(_middle, size);
        Placing.RectOf(Depth).MotionScale = closed == 1 ? Vector2.One : (size - new Vector2(OvalRim.Width)) / _inside;
        // The near edge hides more and more of the ground, until it has disappeared.
        var sunk = Math.Clamp((closed - SinksFrom) / (1 - SinksFrom), 0, 1);
        _sunk.Oval = new Oval(new Vector2(0, -2 * sunk * _inside.Y), _inside * new Vector2(1 - 0.2f * sunk, 1), IsWindow: true);
    }
}
