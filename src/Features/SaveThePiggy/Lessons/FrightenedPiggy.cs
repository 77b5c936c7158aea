using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>The piggy trembles and keeps looking at the bees, now at this one, now at that one.</summary>
public sealed class FrightenedPiggy : Component, IEachFrame
{
    public const float Width = 880, Height = 863;

    /// <summary>Reach is how far a pupil can move in its eye; Haste is how fast it moves to a new place, as a share of the way per second.</summary>
    private const float Reach = 38, Haste = 11;

    private const double LookSeconds = 0.85, StartSeconds = 2.6, BlinkSeconds = 1.9, ClosedSeconds = 0.12;
    private static readonly Vector2 EyesHeight = new(0, 0.15f * Height);

    private readonly SceneObject[] _bees;
    private readonly SceneObject _piggy, _lids;
    private readonly SceneObject[] _pupils =
        [.. ((string[])["left", "right"]).Select(static eye => Layer(PartOf("pigletScared", Width, eye), Width, Height))];
    private Vector2 _look;

    public FrightenedPiggy(params SceneObject[] bees)
    {
        _bees = bees;
        _piggy = Group(
            Width, Height, Layer(PictureAt(Width, "piglet"), Width, Height),
            Layer(Without("pigletScared", Width, "left", "right"), Width, Height), _pupils[0], _pupils[1],
            _lids = Layer(PictureAt(Width, "pigletBlinking"), Width, Height).Off()).At(0, 0);
        Group(Width, Height, _piggy).With(this);
    }

    public void EachFrame()
    {
        var clock = GameHost.Current.Clock;
        var bee = _bees[(int)(clock.Now / LookSeconds % _bees.Length)];
        var way = Placing.RectOf(bee).AnchoredPosition - EyesHeight;
        _look = Vector2.Lerp(_look, Vector2.Normalize(way) * Reach, MathF.Min((float)clock.Delta * Haste, 1));
        foreach (var pupil in _pupils)
            Placing.RectOf(pupil).MotionOffset = _look;
        _lids.Active = clock.Now % BlinkSeconds < ClosedSeconds;
        // Now and then the piggy is startled, and then trembles more for a while.
        var since = (float)(clock.Now % StartSeconds);
        var (fear, start) = (MathF.Exp(-2.2f * since), since < 0.22f ? MathF.Sin(since / 0.22f * MathF.PI) : 0);
        var rect = Placing.RectOf(_piggy);
        rect.MotionOffset = new Vector2((4 + 9 * fear) * MathF.Sin((float)(clock.Now * 62 % MathF.Tau)), 46 * start);
        rect.MotionScale = new Vector2(1 - 0.03f * start, 1 + 0.05f * start);
    }
}
