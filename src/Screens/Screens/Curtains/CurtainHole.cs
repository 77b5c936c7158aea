using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.Curtain.Scripts;

/// <summary>
/// The hole in a curtain: its mouth closes in from beyond the screen, and all that was seen sinks into the dark. A star turns over it until it falls in;
/// then the hole draws a breath and opens onto what comes.
/// </summary>
public sealed class CurtainHole : Component, IEachFrame
{
    private const float Width = 660, Height = 236, RimWidth = 14, StarSize = 340, Hovers = 300, Bobs = 20, BobSeconds = 1.2f, TurnSeconds = 1.8f, ComesFrom = 700, Shrinks = 0.75f;
    private const float FallShare = 0.3f, OpensFrom = 0.24f;

    /// <summary>Of the mouth: closes a little too far and settles; swallows the star, and is wide open.</summary>
    private static readonly AnimationCurve Closing = new(new(0, 0, 0.5f, 0.5f), new(0.74f, 1.06f, 0, 0), new(1, 1, 0, 0));
    private static readonly AnimationCurve Opening = new(new(0, 0, 0, 0), new(0.22f, -0.07f, 0, 0), new(1, 1, 2.1f, 2.1f));

    /// <summary>Of the way to the closed hole: from here on its depth is seen instead of the screen behind it.</summary>
    private const float DarkensFrom = 0.45f, DarkFrom = 0.85f;

    private readonly Mask _window, _rimWindow;
    private readonly RectTransform _star, _mouth;

    /// <summary>They would glitter on unseen.</summary>
    private readonly SceneObject _sparks;

    /// <summary>Of the star: -1 above the screen, 0 over the hole, 1 in its depth. Of the mouth: 0 beyond the screen, 1 closed to a hole.</summary>
    private float _way = 1, _closed;

    /// <param name="ground">Of the curtain. It is cut open.</param>
    public CurtainHole(SceneObject ground)
    {
        SceneObject star;
        var logo = Group(Width, Height, _sparks = Twinkles(800, 560).At(0, Hovers).Off(), star = Icon("star", StarSize).At(0, 0)).At(0, 0);
        logo.Name = "logo";
        logo.With(this);
        ground.Add(Glow(1300).At(0, Hovers).SceneObject);
        var white = Group(0, 0).Fill();
        white.Add(new Image());
        (Rim, Mouth) = (Group(0, 0, white).Fill(), HolePicture(Width, Height).At(0, 0));
        (_star, _mouth, _window, _rimWindow) = ((RectTransform)star.Transform, (RectTransform)Mouth.Transform, ground.Add(new Mask()), Rim.Add(new Mask()));
    }

    /// <summary>Lies below the ground and is a little narrower.</summary>
    public SceneObject Rim { get; }

    /// <summary>What is seen of the hole's depth, in front of the ground.</summary>
    public SceneObject Mouth { get; }

    public Sequence Close(float seconds)
    {
        _sparks.Active = true;
        return Move.Sequence()
            .Insert(0, Move.Value(0, 1, seconds, Cut).Ease(Closing))
            .Insert(0, Move.Value(-1, 0, seconds, SendStar).Ease(Ease.OutBack));
    }

    public Sequence Open(float seconds) => Move.Sequence()
        .Insert(0, Move.Value(_way, 1, seconds * FallShare, SendStar).Ease(Ease.InBack))
        .Insert(seconds * OpensFrom, Move.Value(_closed, 0, seconds * (1 - OpensFrom), Cut).Ease(Opening))
        .AppendCall(() => _sparks.Active = false);

    public void EachFrame()
    {
        var now = (float)(GameHost.Current.Clock.Now % (BobSeconds * TurnSeconds * 10));
        var (above, sunk) = (MathF.Max(-_way, 0), MathF.Max(_way, 0));
        _star.MotionOffset = new Vector2(0, (Hovers + Bobs * MathF.Sin(now / BobSeconds * MathF.Tau)) * (1 - sunk) + above * ComesFrom);
        _star.MotionScale = new Vector2(1 - Shrinks * sunk);
        _star.MotionAlpha = _way < 1 ? 1 : 0;
        _star.LocalAngles = new Vector3(0, 0, -360 * now / TurnSeconds);
    }

    private void SendStar(float way) => _way = way;

    /// <summary>By equal shares, since a hole twice as wide looks one step nearer.</summary>
    private void Cut(float closed)
    {
        _closed = closed;
        // At rest nothing is open: the hole is only painted.
        _window.Enabled = Rim.Active = closed != 1;
        var (beyond, mouth) = (GameHost.Current.Part<CanvasRenderer>().ScreenUnits.Length() / 2, new Vector2(Width, Height) / 2);
        var size = new Vector2(beyond * MathF.Pow(mouth.X / beyond, closed), beyond * MathF.Pow(mouth.Y / beyond, closed));
        _window.Oval = new Oval(Vector2.Zero, size, IsWindow: true);
        _rimWindow.Oval = new Oval(Vector2.Zero, size - new Vector2(RimWidth), IsWindow: true);
        _mouth.MotionScale = size / mouth;
        _mouth.MotionAlpha = Math.Clamp((closed - DarkensFrom) / (DarkFrom - DarkensFrom), 0, 1);
    }
}
