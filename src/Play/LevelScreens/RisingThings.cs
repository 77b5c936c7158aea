using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens;

/// <summary>A picture of a level's subject: its things rise out of a hole and hover above it.</summary>
internal sealed class RisingThings : Component
{
    /// <summary>The hole's middle, seen from the middle of the picture.</summary>
    public const float Hole = -212;

    private const float Above = 115, BeforeTheFirst = 0.2f, BetweenThings = 0.07f, RiseSeconds = 0.55f;

    /// <summary>The things hop one after another, from the left, soon after they have arrived.</summary>
    private const float BetweenHops = 2.8f, HopPhase = 0.55f, HopWave = 0.00016f;

    /// <summary>For each number of things: the place and size of each one. Fewer things are larger, and nearer to the middle.</summary>
    private static readonly (float X, float Y, float Size)[][] Places =
    [
        [(0, 14, 270)],
        [(-170, 18, 246), (170, 18, 246)],
        [(0, 24, 240), (-310, -20, 226), (310, -20, 226)],
        [(-122, 26, 224), (122, 26, 224), (-358, -34, 212), (358, -34, 212)],
        [(0, 34, 200), (-192, 14, 196), (192, 14, 196), (-372, -42, 184), (372, -42, 184)],
    ];

    private readonly SceneObject _things;
    private readonly float _share;

    /// <param name="share">Below 1, the things are so much smaller and gather above the hole, which is smaller too: others stand beside it.</param>
    public RisingThings(float share = 1)
    {
        _share = share;
        Group(0, 0, Mouth = HolePicture(365 * (1 + share), 120 * (1 + share)).At(0, Hole), _things = Group(0, 0).At(0, 0)).With(this);
    }

    public SceneObject Mouth { get; }

    /// <param name="pictures">Pictures of the things; without any, some well-known ones.</param>
    public void Show(List<Sprite> pictures)
    {
        if (pictures.Count == 0)
            pictures = [GoalPictures.PictureOf("duck"), GoalPictures.PictureOf("donut"), GoalPictures.PictureOf("apple")];
        while (_things.ChildCount > 0)
            _things.Child(0).DestroyNow();
        foreach (var (i, place) in Places[Math.Min(pictures.Count, Places.Length) - 1].Index())
        {
            var (x, y, size) = (place.X * _share, place.Y + Above * (1 - _share), place.Size * _share);
            var thing = Group(size, size).Add(new Image { Sprite = pictures[i], KeepsAspect = true });
            thing.SceneObject.Add(new Breathing(HopPhase - x * HopWave) { Seconds = BetweenHops, Acts = [Act.Bounce] });
            var hovering = Group(size, size, thing.At(0, 0));
            hovering.Add(new Floating(5, 2.6f + 0.3f * i, phase: 0.3f * i));
            _things.Add(Group(size, size, hovering.At(0, 0)).At(x, y));
            Rise(_things.Child(i), new Vector2(-x, Hole - y), i).Forget();
        }
    }

    /// <summary>Lets a thing rise out of the hole, which wants it back. The things come one after another.</summary>
    private static async Task Rise(SceneObject thing, Vector2 hole, int index)
    {
        var motion = PartMotion.Of(thing);
        _ = motion.Alpha(0, 0);
        await Wait.Seconds(BeforeTheFirst + BetweenThings * index, thing.Token);
        _ = motion.Alpha(1, 0.1f);
        _ = motion.Scale(1, RiseSeconds).From(new Vector2(0.2f)).Ease(Ease.OutBack);
        _ = motion.Offset(Vector2.Zero, RiseSeconds).From(hole).Ease(Ease.OutBack);
    }
}
