using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.Curtain.Scripts;

/// <summary>
/// The hole in a curtain, which swallows the page. Before a level, its goals come out and hover above the
/// hole, until they fall in and the hole opens.
/// </summary>
public sealed class CurtainHole : Component
{
    private const float Width = 860, Height = 308, Hovers = 300, Leap = 50, RiseSeconds = 0.14f, FallSeconds = 0.24f, BetweenFalls = 0.04f;

    /// <summary>The size of the things by their number; they stand in a row.</summary>
    private static readonly float[] Sizes = [340, 300, 270];

    private readonly SceneObject _things = Group(0, 0).At(0, Hovers);
    private readonly List<Sprite> _next = [];

    /// <summary>Switched off whenever there is nothing above the hole, since the sparks would go on unseen.</summary>
    private readonly SceneObject _sparks;

    /// <param name="ground">The curtain's surface, into which the hole is cut.</param>
    public CurtainHole(SceneObject ground)
    {
        var logo = Group(Width, Height, _sparks = Twinkles(800, 560).At(0, Hovers).Off(), _things).At(0, 0);
        logo.Name = "logo";
        logo.With(this);
        ground.Add(Glow(1300).At(0, Hovers).SceneObject);
        Mouth = new HoleMouth(ground, Width, Height);
    }

    public HoleMouth Mouth { get; }

    /// <summary>
    /// These things hover over the hole the next time that it closes. When nothing is announced, the curtain opens without that pause.
    /// </summary>
    public void Announce(IEnumerable<Sprite> things)
    {
        _next.Clear();
        _next.AddRange(things.Take(Sizes.Length));
    }

    public Sequence Close(float seconds)
    {
        PutThings();
        _things.Active = _sparks.Active = false;
        var closing = Move.Sequence().Append(Mouth.Close(seconds));
        return _things.ChildCount > 0 ? closing.AppendCall(Rise).AppendInterval(RiseSeconds) : closing;
    }

    private void Rise()
    {
        _sparks.Active = true;
        var motion = PartMotion.Of(_things);
        _ = motion.Offset(Vector2.Zero, RiseSeconds).From(new Vector2(0, -Hovers)).Ease(Ease.OutBack).Unscaled();
        _ = motion.Scale(1, RiseSeconds).From(new Vector2(0.3f)).Ease(Ease.OutQuad).Unscaled();
    }

    /// <summary>Lets the things fall into the hole, one after the other.</summary>
    public Sequence Clear()
    {
        var falls = Move.Sequence();
        for (var i = 0; i < _things.ChildCount; i++)
            falls.Insert(i * BetweenFalls, Mouth.Swallow(_things.Child(i), FallSeconds, Leap));
        return falls.AppendCall(() => _sparks.Active = false);
    }

    private void PutThings()
    {
        while (_things.ChildCount > 0)
            _things.Child(0).DestroyNow();
        var size = Sizes[Math.Max(_next.Count - 1, 0)];
        foreach (var (i, picture) in _next.Index())
        {
            var thing = Group(size, size).Add(new Image { Sprite = picture, KeepsAspect = true }).At(0, 0).SceneObject;
            thing.Add(new Floating(height: 20, seconds: 1.2f, swing: 9, phase: i / 3f));
            _things.Add(Group(size, size, thing).At((i - (_next.Count - 1) / 2f) * size, 0));
        }
        _next.Clear();
    }
}
