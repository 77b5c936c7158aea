namespace Nelvora.Game.Presentation.Theme;

/// <summary>A tail of light behind a flying object. It gets longer with the speed.</summary>
public sealed class LightTail : Component, IEachFrame
{
    /// <summary>In the world, where the screen is 10 high.</summary>
    private const float SpeedOfWhole = 14;

    private readonly RectTransform _tail;
    private Vector3? _last;

    public LightTail(float width)
    {
        Pieces.Group(width, width * 2.6f).With(this);
        SceneObject.Add(new Image { Sprite = Chest.Tail });
        _tail = Placing.RectOf(this);
        _tail.Pivot = new Vector2(0.5f, 1);
        _tail.MotionAlpha = 0;
    }

    public void EachFrame()
    {
        var (now, seconds) = (Transform.Parent!.Position, GameHost.Current.Clock.Delta);
        var way = now - (_last ?? now);
        _last = now;
        var share = seconds > 0 ? MathF.Min(way.Length() / seconds / SpeedOfWhole, 1) : 0;
        _tail.MotionScale = new Vector2(1, share);
        _tail.MotionAlpha = share;
        if (share > 0)
            _tail.MotionAngle = MathF.Atan2(way.Y, way.X * _tail.Reading) * 180 / MathF.PI - 90;
    }

    protected override void OnDisable() => _last = null;
}
