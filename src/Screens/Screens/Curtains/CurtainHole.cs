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
    private const float Width = 860, Height = 308, StarSize = 340, Hovers = 300, Bobs = 20, BobSeconds = 1.2f, TurnSeconds = 1.8f, ComesFrom = 700, Shrinks = 0.75f, FallShare = 0.3f, OpensFrom = 0.1f;

    private readonly RectTransform _star;

    /// <summary>They would glitter on unseen.</summary>
    private readonly SceneObject _sparks;

    /// <summary>Of the star: -1 above the screen, 0 over the hole, 1 in its depth.</summary>
    private float _way = 1;

    /// <param name="ground">Of the curtain. It is cut open.</param>
    public CurtainHole(SceneObject ground)
    {
        SceneObject star;
        var logo = Group(Width, Height, _sparks = Twinkles(800, 560).At(0, Hovers).Off(), star = Icon("star", StarSize).At(0, 0)).At(0, 0);
        logo.Name = "logo";
        logo.With(this);
        ground.Add(Glow(1300).At(0, Hovers).SceneObject);
        (_star, Mouth) = ((RectTransform)star.Transform, new HoleMouth(ground, Width, Height));
    }

    public HoleMouth Mouth { get; }

    public Sequence Close(float seconds)
    {
        _sparks.Active = true;
        return Move.Sequence().Insert(0, Mouth.Close(seconds)).Insert(0, Move.Value(-1, 0, seconds, SendStar).Ease(Ease.OutBack));
    }

    public Sequence Open(float seconds) => Move.Sequence()
        .Insert(0, Move.Value(_way, 1, seconds * FallShare, SendStar).Ease(Ease.InBack))
        .Insert(seconds * OpensFrom, Mouth.Open(seconds * (1 - OpensFrom)))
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
}
