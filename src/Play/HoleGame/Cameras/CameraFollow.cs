using Nelvora.Engine.Boards;
using Nelvora.Engine.Motion;

namespace Nelvora.Game.HoleGame.Cameras;

/// <summary>Leads the board's camera behind the hole. Its own object stands where the camera does.</summary>
public sealed class CameraFollow(BoardCamera camera, Transform target) : Component, IAfterFrame
{
    public static readonly Vector3 UsualOffset = new(0, 5, -3);

    /// <summary>A share of the zoom.</summary>
    private const float MostJolt = 0.08f;
    private const float JoltSeconds = 0.09f, JoltRate = 34;

    /// <summary>How far the camera turns to something that it shows for a moment, as a share of the distance.</summary>
    private const float GlanceShare = 0.15f;
    private const float GlanceSeconds = 1.1f;

    private bool _isFollowingObject, _isIntroAnimationPlayed;
    private Movement? _move, _zoomTween;
    private int _looks;
    private float _jolt, _sinceJolt, _sinceGlance = GlanceSeconds;
    private Vector3 _glance;

    /// <summary>The way from the target to the camera, at a zoom of 1.</summary>
    public Vector3 offset { get; init; } = UsualOffset;

    /// <summary>The share of its way that the camera makes up for in a second.</summary>
    public float smoothSpeed { get; init; } = 0.125f;
    public float BaseZoom { get; init; } = 1.5f;

    /// <summary>A larger target is seen from farther away.</summary>
    public bool ZoomByScale { get; init; }
    public bool ScaleWithTarget { get; init; }

    /// <summary>How far away the camera is.</summary>
    public float Zoom { get; private set; }

    public Vector3 GetDesiredPosition(Vector3 point) => point + offset * (Zoom * (ZoomByScale ? target.LocalScale.X : 1));
    public void UpdateFollowInstantly() => LookAtObjectInstantly(target.Position);
    public void LookAtObjectInstantly(Vector3 point) => Transform.Position = GetDesiredPosition(point);
    public void UpdateZoom(float value) => Zoom = value;

    /// <summary>The camera follows the hole only once this is set, or the zoom has moved for the first time.</summary>
    public void SetIsAnimationPlayed(bool value) => _isIntroAnimationPlayed = value;

    public async Task UpdateZoomTween(
        float startZoom, float targetZoom, float duration, float delay, Ease easeType, CancellationToken token = default)
    {
        _zoomTween?.Kill();
        Zoom = startZoom;
        _isIntroAnimationPlayed = true;
        await (_zoomTween = Move.Value(startZoom, targetZoom, duration, value => Zoom = value)
            .Ease(easeType)
            .Delay(delay)
            .For(SceneObject)
            .CancelWith(token));
    }

    /// <summary>Moves the camera to a point, where it stays until it is released.</summary>
    public async Task LookAtObject(Vector3 point, float duration, Ease ease)
    {
        if (!target.SceneObject.Alive())
            return;
        _isFollowingObject = true;
        _looks = _looks + 1;
        await MoveTo(point, duration, ease);
    }

    public async Task ReleaseLookAt(float duration, Ease ease)
    {
        if (!target.SceneObject.Alive())
            return;
        var look = ++_looks;
        await MoveTo(target.Position, duration, ease);
        // Another call may have moved the camera elsewhere meanwhile.
        if (look == _looks)
            _isFollowingObject = false;
    }

    /// <summary>Shakes the camera, since something heavy has come down.</summary>
    /// <param name="weight">A number up to 1.</param>
    public void Jolt(float weight)
    {
        _jolt = MathF.Max(weight, _jolt * MathF.Exp(-_sinceJolt / JoltSeconds));
        _sinceJolt = 0;
    }

    /// <summary>Leans towards something for a moment, while it goes on with the hole.</summary>
    public void Glance(Vector3 place)
    {
        _glance = place;
        _sinceGlance = 0;
    }

    public void AfterFrame()
    {
        _sinceJolt += Engine.Hosting.GameHost.Current.Clock.Delta;
        _sinceGlance = MathF.Min(_sinceGlance + Engine.Hosting.GameHost.Current.Clock.Delta, GlanceSeconds);
        if (_isIntroAnimationPlayed && !_isFollowingObject && target.SceneObject.Alive())
        {
            var share = Math.Clamp(smoothSpeed * Engine.Hosting.GameHost.Current.Clock.Delta, 0, 1);
            Transform.Position = Vector3.Lerp(Transform.Position, GetDesiredPosition(target.Position), share);
            if (ScaleWithTarget)
                Transform.LocalScale = target.LocalScale;
        }
        var jolt = MostJolt * _jolt * MathF.Sin(_sinceJolt * JoltRate) * MathF.Exp(-_sinceJolt / JoltSeconds);
        var glance = ((_glance - target.Position) with { Y = 0 }) * (GlanceShare * (1 - MathF.Cos(_sinceGlance / GlanceSeconds * MathF.Tau)) / 2);
        camera.MoveTo(Transform.Position + glance + new Vector3(0, 0, jolt * Zoom));
    }

    protected override void OnWake()
    {
        Zoom = BaseZoom;
        UpdateFollowInstantly();
        camera.LookFrom(Transform.Position, target.Position);
    }

    private async Task MoveTo(Vector3 point, float duration, Ease ease)
    {
        _move?.Kill();
        if (duration <= 0)
            LookAtObjectInstantly(point);
        else
            await (_move = Approach(Transform.Position, GetDesiredPosition(point), duration).Ease(ease));
    }

    /// <summary>Moves the camera so that things grow by the same share in each moment. At an even speed, the last bit would rush by.</summary>
    private Tween<float> Approach(Vector3 from, Vector3 to, float seconds)
    {
        var times = to.Y / from.Y;
        return Move.Value(
            0, 1, seconds,
            way => Transform.Position = Vector3.Lerp(from, to, MathF.Abs(times - 1) < 0.01f ? way : (MathF.Pow(times, way) - 1) / (times - 1)))
            .For(SceneObject);
    }
}
