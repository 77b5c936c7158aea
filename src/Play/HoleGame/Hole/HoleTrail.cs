using Modules.HoleGame.Runtime.View;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>The streaks of light that a fast hole draws behind its rim, and the glints between them.</summary>
/// <param name="rests">True while the hole itself has more to show.</param>
public sealed class HoleTrail(IHoleGamePlayerView hole, Func<bool> rests) : Component, IAfterFrame
{
    private const float SecondsBetween = 0.05f, Shortest = 0.02f, Height = 0.12f;

    private static readonly Color Gold = Color.Hex("FFD84A");

    /// <summary>Where the streaks begin on the rim, in degrees from straight behind.</summary>
    private static readonly (float Degrees, float Width, Color Color)[] Streaks =
        [(-62, 0.2f, Gold), (-30, 0.15f, Color.White), (4, 0.24f, Gold), (36, 0.15f, Color.White), (62, 0.2f, Gold)];

    private readonly List<BoardTrail> _streaks = [];
    private Vector3 _last, _behind;
    private float _wait;

    public bool IsShown { get; set; }

    private static BoardEffects Effects => GameHost.Current.Part<BoardRenderer>().Effects;

    public void AfterFrame()
    {
        var way = hole.PlayerPosition - _last;
        _last = hole.PlayerPosition;
        if (!IsShown || rests())
            End();
        else if (way.Length() > Shortest)
            Draw(-Vector3.Normalize(way));
    }

    protected override void OnDisable() => End();

    private void Draw(Vector3 behind)
    {
        var seconds = GameHost.Current.Clock.Delta;
        if (Vector3.Dot(_behind, behind) < 0.3f)
        {
            // A sudden turn would fling them across the hole.
            End();
            _behind = behind;
        }
        _behind = Vector3.Normalize(Vector3.Lerp(_behind, behind, MathF.Min(seconds * 12, 1)));
        if (_streaks.Count == 0)
            _streaks.AddRange(Streaks.Select(streak => Effects.AddTrail(streak.Color, streak.Width * hole.HoleRadius, 0.42f)));
        for (var i = 0; i < _streaks.Count; i++)
            _streaks[i].MoveTo(
                _last
                + Vector3.Transform(_behind, Matrix4x4.CreateRotationY(Streaks[i].Degrees * MathF.PI / 180)) * (hole.HoleRadius * 1.28f)
                + Vector3.UnitY * Height);
        _wait -= seconds;
        if (_wait > 0)
            return;
        _wait = SecondsBetween;
        Effects.Burst(_last + _behind * hole.HoleRadius * 1.2f, Bursts.Glints, hole.HoleRadius);
    }

    private void End()
    {
        foreach (var streak in _streaks)
            streak.End();
        _streaks.Clear();
    }
}
