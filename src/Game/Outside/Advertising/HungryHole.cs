/*
 * Moves a growing hole along a fixed path over a board and tells BoardThings each frame where it
 * is and how far it reaches, so that things fall in. On builds the layers; EachFrame derives place
 * and width from _now, which runs through AdWindow.Seconds of play and a short return to the
 * start.
 */
using Nelvora.Engine.Motion;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>A level in a few seconds: a hole goes over a real board, swallows what fits and grows. Then all begins again.</summary>
internal sealed class HungryHole : Component, IEachFrame
{
    private const float Flatness = 0.88f, Smallest = 150, Widest = 400, Again = 0.5f, Edge = 12;

    private static readonly Vector2 Size = new(980, 1130);

    private static readonly MotionPath Way = MotionPath.CatmullRom(
        new(0, -330, 0), new(-130, -260, 0), new(-300, -10, 0), new(-380, 190, 0), new(-90, 240, 0), new(150, -20, 0), new(330, 130, 0),
        new(250, 380, 0), new(-120, 430, 0), new(-330, 120, 0), new(-300, -330, 0), new(0, -430, 0), new(320, -330, 0), new(80, -60, 0));

    private readonly RectTransform _hole;
    private readonly BoardThings _things;
    private float _now;

    private HungryHole(RectTransform hole, BoardThings things) => (_hole, _things) = (hole, things);

    public static SceneObject On(string board)
    {
        // The ground and the things share the board's size and middle, so that the places in
        // BoardThings match the painted ground.
        var (hole, ground, around) =
            (HolePicture(Widest, Widest * Flatness).At(0, 0), Group(Size.X, Size.Y).At(0, 0), Group(Size.X, Size.Y).At(0, 0));
        ground.Add(new Painting((canvas, size) => DrawFile(canvas, size, $"adverts/{board}Ground")));
        var scene = Group(Size.X, Size.Y, ground, hole, around).At(0, 0);
        scene.Add(new Mask { Radius = 30 });
        scene.Add(new HungryHole(Placing.RectOf(hole), around.Add(new BoardThings(board, Size))));
        return Card(Cream, Size.X + 2 * Edge, Size.Y + 2 * Edge, scene);
    }

    public void EachFrame()
    {
        var seconds = GameHost.Current.Clock.UnscaledDelta;
        _now = (_now + seconds) % (AdWindow.Seconds + Again);
        // share goes from 0 to 1 in the 10 seconds of play and stays there; back then rises from 0
        // to 1 in the last half second. At 10.25 seconds back is 0.5, so the width is halfway from
        // 400 to 150, that is 275.
        var (share, back) = (MathF.Min(_now / AdWindow.Seconds, 1), Ease.InOutQuad.At(MathF.Max(_now - AdWindow.Seconds, 0) / Again));
        var (place, width) = (Way.At(share), float.Lerp(float.Lerp(Smallest, Widest, share), Smallest, back));
        _hole.MotionOffset = Vector2.Lerp(new(place.X, place.Y), new(Way.At(0).X, Way.At(0).Y), back);
        // The picture is made at the widest size and then shrunk: 150 / 400 = 0.375 at the start.
        _hole.MotionScale = new Vector2(width / Widest);
        _things.Follow(_hole.MotionOffset, new Vector2(1, Flatness) * width / 2, seconds, back);
    }
}
