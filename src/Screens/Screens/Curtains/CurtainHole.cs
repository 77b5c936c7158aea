using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.Curtain.Scripts;

/// <summary>The hole in a curtain: all that was seen goes in there, and a few things hover over it until they fall in and the hole opens.</summary>
public sealed class CurtainHole : Component, IEachFrame
{
    private const float Width = 860, Height = 308, Hovers = 300, Bobs = 20, BobSeconds = 1.2f, Swing = 9, ComesFrom = 700, Shrinks = 0.75f, SeenFrom = 0.5f, FallShare = 0.36f, OpensFrom = 0.32f;

    /// <summary>For so many things: how large each is. They stand in a row.</summary>
    private static readonly float[] Sizes = [340, 300, 270];

    private readonly RectTransform[] _things;
    private readonly List<Sprite> _next = [];

    /// <summary>They would glitter on unseen.</summary>
    private readonly SceneObject _sparks;

    /// <summary>Of the things: -1 above the screen, 0 over the hole, 1 in its depth.</summary>
    private float _way = 1;

    /// <param name="ground">Of the curtain. It is cut open.</param>
    public CurtainHole(SceneObject ground)
    {
        var logo = Group(Width, Height, _sparks = Twinkles(800, 560).At(0, Hovers).Off()).At(0, 0);
        logo.Name = "logo";
        _things = [.. Sizes.Select(size => Placing.RectOf(Icon("star", size).At(0, 0)))];
        foreach (var thing in _things)
            logo.Add(thing.SceneObject);
        logo.With(this);
        ground.Add(Glow(1300).At(0, Hovers).SceneObject);
        Mouth = new HoleMouth(ground, Width, Height);
    }

    public HoleMouth Mouth { get; }

    /// <summary>What the next page is about is seen over the hole the next time that it closes; else it is a star.</summary>
    public void Announce(IEnumerable<Sprite> things)
    {
        _next.Clear();
        _next.AddRange(things.Take(_things.Length));
    }

    public Sequence Close(float seconds)
    {
        ChooseThings();
        _sparks.Active = true;
        return Move.Sequence().Insert(0, Mouth.Close(seconds)).Insert(0, Move.Value(-1, 0, seconds, SendThings).Ease(Ease.InQuad));
    }

    public Sequence Open(float seconds) => Move.Sequence()
        .Insert(0, Move.Value(_way, 1, seconds * FallShare, SendThings).Ease(Ease.InQuad))
        .Insert(seconds * OpensFrom, Mouth.Open(seconds * (1 - OpensFrom)))
        .AppendCall(() => _sparks.Active = false);

    public void EachFrame()
    {
        var now = (float)(GameHost.Current.Clock.Now % (BobSeconds * 100));
        var (above, sunk) = (MathF.Max(-_way, 0), MathF.Max(_way, 0));
        for (var i = 0; i < _things.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(now / BobSeconds * MathF.Tau + i * 2);
            _things[i].MotionOffset = new Vector2(0, (Hovers + Bobs * sin) * (1 - sunk) + above * ComesFrom);
            _things[i].MotionScale = new Vector2(1 - Shrinks * sunk);
            _things[i].MotionAlpha = _way < 1 ? MathF.Max(1 - above / SeenFrom, 0) : 0;
            _things[i].LocalAngles = new Vector3(0, 0, Swing * cos);
        }
    }

    private void ChooseThings()
    {
        if (_next.Count == 0)
            _next.Add(Picture("star"));
        var size = Sizes[_next.Count - 1];
        for (var i = 0; i < _things.Length; i++)
        {
            _things[i].SceneObject.Active = i < _next.Count;
            if (i >= _next.Count)
                continue;
            _things[i].SceneObject.Get<Image>()!.Sprite = _next[i];
            (_things[i].SizeDelta, _things[i].AnchoredPosition) = (new Vector2(size), new Vector2((i - (_next.Count - 1) / 2f) * size, 0));
        }
        _next.Clear();
    }

    private void SendThings(float way) => _way = way;
}
