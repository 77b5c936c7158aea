using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.Curtain.Scripts;

/// <summary>The hole in a curtain: all that was seen goes in there, and a star turns over it until it falls in and the hole opens.</summary>
public sealed class CurtainHole : Component, IEachFrame
{
    private const float Width = 660, Height = 236, StarSize = 340, Hovers = 300, Bobs = 20, BobSeconds = 1.2f, TurnSeconds = 1.8f, ComesFrom = 700, Shrinks = 0.75f, FallShare = 0.3f, CloseShare = 0.85f;

    private readonly Mask _window;
    private readonly RectTransform _star, _rim;

    /// <summary>They would glitter on unseen.</summary>
    private readonly SceneObject _sparks;

    /// <summary>Of the star: -1 above the screen, 0 over the hole, 1 in its depth.</summary>
    private float _way = 1;

    /// <param name="curtain">Its parts are cut open.</param>
    public CurtainHole(SceneObject curtain)
    {
        SceneObject star;
        var logo = Group(Width, Height, Glow(1300).At(0, Hovers), HolePicture(Width, Height).At(0, 0), _sparks = Twinkles(800, 560).At(0, Hovers).Off(), star = Icon("star", StarSize).At(0, 0)).At(0, 0);
        logo.Name = "logo";
        logo.With(this);
        Rim = Group(0, 0).At(0, 0).Off();
        Rim.Add(new Image { Sprite = CurtainArt.Rim });
        (_star, _rim) = ((RectTransform)star.Transform, (RectTransform)Rim.Transform);
        _window = curtain.Add(new Mask { Window = 0, Enabled = false });
    }

    /// <summary>Around the window; the curtain wears it.</summary>
    public SceneObject Rim { get; }

    private static float WholeScreen => GameHost.Current.Part<CanvasRenderer>().ScreenUnits.Length() / 2;

    public Sequence Close(float seconds)
    {
        _sparks.Active = true;
        return Move.Sequence()
            .Insert(0, Move.Value(WholeScreen, 0, seconds * CloseShare, Cut).Ease(Ease.OutQuad))
            .Insert(0, Move.Value(-1, 0, seconds, SendStar).Ease(Ease.OutBack));
    }

    public Sequence Open(float seconds) => Move.Sequence()
        .Insert(0, Move.Value(_way, 1, seconds * FallShare, SendStar).Ease(Ease.InBack))
        .Insert(seconds * FallShare, Move.Value(_window.Window ?? 0, WholeScreen, seconds * (1 - FallShare), Cut).Ease(Ease.InQuad))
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

    private void Cut(float radius)
    {
        _window.Enabled = Rim.Active = radius > 0;
        _window.Window = radius;
        _rim.SizeDelta = new Vector2(2 * radius);
    }
}
