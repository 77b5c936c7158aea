/*
 * Shows a picture over a source rectangle, lets it pop and fade in, then flies it to a target and
 * removes it. The controller makes the effect, measures both rectangles, fills in the positions
 * and the callback, and adds it to the scene. From there OnStart sizes the picture and Play runs
 * the whole sequence. At its end the callback starts the explosion.
 */
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;

namespace Nelvora.Game.Screens.Widgets;

/// <summary>How long its steps take.</summary>
public sealed class MultiplicationAnimConfig
{
    public float FadeInDuration = 1, PopDuration = 1, PopAmplitudeBig = 0.25f, PopXAmplitudeSmall = 0.1f, MoveDelay = 0.5f, MoveDuration = 0.3f;
    public AnimationCurve moveCurveX = AnimationCurve.EaseInOut(0, 0, 1, 1), moveCurveY = AnimationCurve.EaseInOut(0, 0, 1, 1);
}

/// <summary>The "x2" that pops in over a reward and flies into its amount.</summary>
public sealed class MultiplicationAnimation(Image _renderer, MultiplicationAnimConfig _config) : Component
{
    public Vector2 sourcePos, targetPos, worldSize;
    public Action? OnComplete;

    protected override void OnStart()
    {
        // Begins fully transparent, since Play fades the alpha up to 1.
        _renderer.Tint = _renderer.Tint with { A = 0 };
        Transform.Position = new Vector3(sourcePos, 0);
        var picture = (RectTransform)_renderer.Transform;
        Span<Vector3> corners = stackalloc Vector3[4];
        picture.GetWorldCorners(corners);
        // Scales the picture to the width of the source: 300 over a picture 150 wide gives a
        // factor of 2. Height follows by the same factor, and the lower bound keeps a picture
        // without width from dividing by zero.
        picture.LocalScale *= worldSize.X / MathF.Max(corners[2].X - corners[0].X, 0.0001f);
        Transform.LocalScale = Vector3.One;
        Play();
    }

    private void Play()
    {
        // With the default amplitudes these are 1.25 and 0.9. Swapping them between width and
        // height makes the picture squash one way, then the other, before it settles at 1.
        var (big, small) = (1 + _config.PopAmplitudeBig, 1 - _config.PopXAmplitudeSmall);
        Move.Sequence().For(SceneObject)
            .Append(ScaleTo(big, small)).Append(ScaleTo(small, big)).Append(ScaleTo(1, 1))
            .Insert(0, _renderer.FadeTo(1, _config.FadeInDuration))
            .AppendInterval(_config.MoveDelay)
            .Append(Flight(small, big))
            .AppendCall(() =>
            {
                // The object goes first, so a callback must not rely on the effect still being
                // there.
                SceneObject.Destroy();
                OnComplete?.Invoke();
            });
    }

    /// <summary>
    /// X and Y are separate tweens so that each can have its own curve, which bends the path. Each
    /// one writes just its own axis and keeps the other. The last scaling is timed to end with the
    /// move: a move of 3 and a pop of 1 start it at 2. When the pop is longer than the move, it
    /// starts at 0.
    /// </summary>
    private Sequence Flight(float width, float height) => Move.Sequence()
        .Insert(0, ScaleTo(width, height))
        .Insert(
            0,
            Move.Value(sourcePos.X, targetPos.X, _config.MoveDuration, x => Transform.Position = Transform.Position with { X = x })
                .Ease(_config.moveCurveX))
        .Insert(
            0,
            Move.Value(sourcePos.Y, targetPos.Y, _config.MoveDuration, y => Transform.Position = Transform.Position with { Y = y })
                .Ease(_config.moveCurveY))
        .Insert(MathF.Max(_config.MoveDuration - _config.PopDuration, 0), ScaleTo(1, 1));

    private Tween<Vector3> ScaleTo(float width, float height) => Transform.ScaleTo(new Vector3(width, height, 1), _config.PopDuration);
}

/// <summary>Starts the effect over one rectangle, and bursts where it arrives.</summary>
public sealed class MultiplicationAnimationController(
    Func<MultiplicationAnimation> _animationPrefab, RectTransform _sourceRect, RectTransform _targetRect, ParticleSystem _explosion) : Component
{
    public void SpawnAnimation()
    {
        var effect = _animationPrefab();
        (effect.sourcePos, effect.worldSize) = Measure(_sourceRect);
        (effect.targetPos, _) = Measure(_targetRect);
        effect.OnComplete = () =>
        {
            _explosion.SceneObject.Active = true;
            _explosion.Play();
        };
        // Added last, because OnStart reads the positions and the size.
        SceneObject.Add(effect.Whole);
    }

    private static (Vector2 Middle, Vector2 Size) Measure(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        // Corners 0 and 2 lie opposite each other and serve as minimum and maximum: (100, 200) and
        // (300, 260) give the middle (200, 230) and the size (200, 60).
        var (min, max) = (new Vector2(corners[0].X, corners[0].Y), new Vector2(corners[2].X, corners[2].Y));
        return ((min + max) / 2, max - min);
    }
}
