using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common.Common.UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

public interface IGoalFlyingItemView
{
    /// <summary>Lets the picture fly from where it is to the target. Completes when it has arrived.</summary>
    Task FlyToTarget(Sprite? sprite, SceneObject target);
    Task FlyToTarget(Sprite? sprite, Vector3 spawnPosition, SceneObject target);
}

/// <summary>The picture of a swallowed thing, which flies to the counter of its goal. A glow distinguishes it from the things on the board.</summary>
public sealed class HoleGameGoalFlyingItem : Component, IGoalFlyingItemView
{
    /// <summary>How long it is on its way.</summary>
    public const float Seconds = 0.32f;

    private const float Size = 112;

    /// <summary>The way over time: the picture gets faster and faster.</summary>
    private static readonly AnimationCurve _drawn = new(new CurveKey(0, 0), new CurveKey(1, 1, InTangent: 2));

    private readonly Image _visual;
    private readonly AnimatingToTargetItemView _animatingToTargetItemView;

    [Template("GoalFlyingItem")]
    public HoleGameGoalFlyingItem()
    {
        Group(Size, Size,
            new LightTail(Size),
            Backlight(Size * 1.35f).At(0, 0),
            _visual = Icon("star", Size).At(0, 0)).With(this);
        _animatingToTargetItemView = SceneObject.Add(
            new AnimatingToTargetItemView
            {
                _animationCurve = _drawn,
                _moveDuration = Seconds,
                _scaleUpDuration = 0.08f,
                _scaleBeforeDownDelay = 0.06f,
                _scaleDownDuration = 0.18f,
            });
    }

    /// <summary>The scale at the start, as large as the picture in the counter, so that the thing can be recognised.</summary>
    public Vector3 _flyStartSize { get; set; } = new(0.8f);

    /// <summary>The scale at the end. Larger pictures in a row would hide what is being counted.</summary>
    public Vector3 _flyEndSize { get; set; } = new(0.45f);

    /// <summary>How far its way bends aside.</summary>
    public float _minCurveXPosition { get; set; } = -0.4f;
    public float _maxCurveXPosition { get; set; } = 0.4f;

    public Task FlyToTarget(Sprite? sprite, SceneObject target) => FlyToTarget(sprite, Transform.Position, target);

    public Task FlyToTarget(Sprite? sprite, Vector3 spawnPosition, SceneObject target)
    {
        var arrival = new TaskCompletionSource();
        Transform.LocalScale = _flyStartSize;
        _visual.Sprite = sprite;
        _animatingToTargetItemView.SetCurveXPosition(GetRandomCurveXPosition());
        // The pictures vanish at the card's lower edge.
        var edge = target.Transform.ToWorld(new Vector3(0, -Placing.RectOf(target).Size.Y / 2, 0));
        _animatingToTargetItemView.AnimateItemToTarget(spawnPosition, edge, withScaleUpAndDown: true, _ => arrival.TrySetResult(), _flyEndSize);
        return arrival.Task;
    }

    public float GetRandomCurveXPosition() => GameRandom.Shared.Range(_minCurveXPosition, _maxCurveXPosition);
}
