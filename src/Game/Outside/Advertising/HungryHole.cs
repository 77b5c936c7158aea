using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>A level in a few seconds: a hole goes from the smallest thing to the largest, grows with each, and begins again.</summary>
internal sealed class HungryHole : Component, IEachFrame
{
    private const float Flatness = 0.34f, Step = 1.35f, Arrives = 0.75f, Swallows = 1.05f, Rest = 0.6f, Again = 0.35f;

    /// <summary>Where the hole waits, and then where the things stand: the nearer, the larger.</summary>
    private static readonly Vector2[] Places = [new(30, -10), new(-300, -40), new(270, -190), new(-60, -450)];

    /// <summary>Of the hole, at first and after each thing.</summary>
    private static readonly float[] Widths = [250, 350, 480, 640];

    private readonly RectTransform _hole;
    private readonly RectTransform[] _things, _shadows;
    private readonly List<SmallThing> _around;

    private HungryHole(RectTransform hole, RectTransform[] things, RectTransform[] shadows, List<SmallThing> around) => (_hole, _things, _shadows, _around) = (hole, things, shadows, around);

    /// <param name="small">What lies around in rows.</param>
    /// <param name="icons">What it goes for, from the smallest to the largest.</param>
    public static SceneObject Among(string[] small, params ReadOnlySpan<string> icons)
    {
        var hole = HolePicture(Widths[^1], Widths[^1] * Flatness).At(0, 0);
        var (things, shadows, rooms) = (new SceneObject[icons.Length], new SceneObject[icons.Length], new SceneObject[icons.Length]);
        for (var i = 0; i < icons.Length; i++)
        {
            // What falls goes behind the hole's near rim.
            var (width, size, place) = (Widths[i] * 0.9f, Widths[i] * 0.72f, Places[i + 1]);
            var (rim, height) = (width * Flatness / 2, size * 1.6f);
            things[i] = Icon(icons[i], size).At(0, rim * 0.8f + (size - height) / 2).SceneObject;
            shadows[i] = GroundShadow(size).At(place.X, place.Y);
            rooms[i] = Group(width, height, things[i]).At(place.X, place.Y - rim + height / 2);
            rooms[i].Add(new Mask { Radius = rim });
        }
        var around = SmallThing.InRows(small, IsFree);
        IEnumerable<(float Depth, SceneObject Thing)> standing = [.. around.Select(static one => (one.Depth, one.SceneObject)), .. rooms.Select(static (room, i) => (Places[i + 1].Y, room))];
        var scene = Group(0, 0, [.. shadows, hole, .. standing.OrderByDescending(static one => one.Depth).Select(static one => one.Thing)]);
        scene.Add(new HungryHole(Placing.RectOf(hole), Array.ConvertAll(things, Placing.RectOf), Array.ConvertAll(shadows, Placing.RectOf), around));
        return scene;
    }

    public void EachFrame()
    {
        var end = _things.Length * Step + Rest;
        var now = (float)(GameHost.Current.Clock.UnscaledNow % (end + Again));
        var step = Math.Min((int)(now / Step), _things.Length);
        var (moment, back) = (now - step * Step, Ease.InOutQuad.At(Share(now, end, end + Again)));
        MoveHole(step, moment, back);
        var reach = new Vector2(1, Flatness) * (Widths[^1] / 2 * _hole.MotionScale.X);
        foreach (var one in _around)
            one.Follow(_hole.MotionOffset, reach, GameHost.Current.Clock.UnscaledDelta, back);
        for (var i = 0; i < _things.Length; i++)
            Drop(i, i < step ? 1 : i == step ? Ease.InQuad.At(Share(moment, Arrives, Swallows)) : 0, back);
    }

    /// <summary>Neither where the hole waits nor where something large stands.</summary>
    private static bool IsFree(Vector2 place)
    {
        for (var i = 0; i < Places.Length; i++)
        {
            var width = Widths[Math.Max(i - 1, 0)];
            if (((place - Places[i]) / new Vector2(width * 0.5f + 30, width * 0.2f + 40)).LengthSquared() < 1)
                return false;
        }
        return true;
    }

    private static float Share(float moment, float from, float to) => Math.Clamp((moment - from) / (to - from), 0, 1);

    /// <param name="back">So far all has begun again, 0 to 1.</param>
    private void MoveHole(int step, float moment, float back)
    {
        var next = Math.Min(step + 1, _things.Length);
        var place = Vector2.Lerp(Places[step], Places[next], Ease.InOutQuad.At(Share(moment, 0, Arrives)));
        var width = float.Lerp(Widths[step], Widths[next], Ease.OutBack.At(Share(moment, Swallows, Step)));
        _hole.MotionOffset = Vector2.Lerp(place, Places[0], back);
        _hole.MotionScale = new Vector2(float.Lerp(width, Widths[0], back) / Widths[^1]);
    }

    /// <summary>Who has gone grows anew where he stood.</summary>
    private void Drop(int index, float fall, float back)
    {
        var (thing, isGone) = (_things[index], fall >= 1);
        thing.MotionOffset = new Vector2(0, isGone ? 0 : -1.3f * fall * thing.Size.Y);
        thing.MotionScale = new Vector2(isGone ? back : 1 - 0.2f * fall);
        thing.MotionAngle = isGone ? 0 : 16 * fall;
        _shadows[index].MotionScale = new Vector2(isGone ? back : 1);
    }
}
