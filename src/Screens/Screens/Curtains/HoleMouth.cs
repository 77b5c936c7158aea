using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.Curtain.Scripts;

/// <summary>
/// A hole in what covers the screen. It opens until it is wider than the screen, or closes in from there while all that was seen sinks into the dark.
/// At first it is closed: at rest nothing is open, the hole is only painted.
/// </summary>
public sealed class HoleMouth
{
    private const float GulpSeconds = 0.2f;

    private static readonly Vector2 GulpSize = new(1.05f, 0.93f);

    /// <summary>Of the way to the closed hole: from here on its depth is seen instead of the screen behind it.</summary>
    private const float DarkensFrom = 0.45f, DarkFrom = 0.85f;

    /// <summary>It arrives at full speed and sets out at full speed: closing and opening are one move.</summary>
    private static readonly AnimationCurve Closing = new(new(0, 0, 0.4f, 0.4f), new(1, 1, 1.5f, 1.5f)), Opening = new(new(0, 0, 1.5f, 1.5f), new(1, 1, 0.9f, 0.9f));

    private readonly Mask _window;
    private readonly OvalRim _rim = new();
    private readonly SceneObject _picture;
    private readonly Vector2 _middle, _size;

    /// <summary>0 beyond the screen, 1 closed to a hole.</summary>
    private float _closed = 1;

    /// <param name="ground">Fills the screen, and is cut open.</param>
    /// <param name="width">Of the closed hole, as is the height.</param>
    /// <param name="y">From the middle of the screen.</param>
    public HoleMouth(SceneObject ground, float width, float height, float y = 0)
    {
        Depth = Group(width, height, _picture = HolePicture(width, height).At(0, 0)).At(0, y);
        _window = ground.Add(new Mask { Enabled = false });
        (_middle, _size) = (new Vector2(0, y), new Vector2(width, height) / 2);
    }

    /// <summary>Lies below the ground and is a little narrower.</summary>
    public SceneObject Rim => _rim.SceneObject;

    /// <summary>What is seen of the hole, in front of the ground.</summary>
    public SceneObject Depth { get; }

    public Tween<float> Close(float seconds) => Move.Value(0, 1, seconds, Cut).Ease(Closing);
    public Tween<float> Open(float seconds) => Move.Value(_closed, 0, seconds, Cut).Ease(Opening);

    /// <summary>Something falls in, behind the near rim, and the hole gulps.</summary>
    public Tween<float> Swallow(SceneObject thing, float seconds, float leap) =>
        PartMotion.Of(thing).LeapInto(Depth.Transform.Position, _size, seconds, leap).Completed(Gulp);

    private void Gulp() => PartMotion.Of(_picture).Scale(1, GulpSeconds).From(GulpSize).Ease(Ease.OutBack, 3).Unscaled();

    /// <summary>By equal shares, since a hole twice as wide looks one step nearer.</summary>
    private void Cut(float closed)
    {
        _closed = closed;
        _window.Enabled = Rim.Active = closed != 1;
        var beyond = GameHost.Current.Part<CanvasRenderer>().ScreenUnits.Length() / 2 + MathF.Abs(_middle.Y);
        // As long as it is large it is round, and hides less.
        var size = new Vector2(beyond * MathF.Pow(_size.X / beyond, closed), beyond * MathF.Pow(_size.Y / beyond, closed * closed));
        _window.Oval = new Oval(_middle, size, IsWindow: true);
        _rim.Follow(_middle, size);
        var depth = Placing.RectOf(Depth);
        (depth.MotionScale, depth.MotionAlpha) = (size / _size, Math.Clamp((closed - DarkensFrom) / (DarkFrom - DarkensFrom), 0, 1));
    }
}
