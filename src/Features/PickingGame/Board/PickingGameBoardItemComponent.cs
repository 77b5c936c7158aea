using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Common.Common.UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>A treasure behind the wall.</summary>
public sealed class PickingGameBoardItemComponent : Component
{
    private const float Bow = 0.9f, FlightSeconds = 0.7f;

    private readonly Image _glow;
    private readonly AnimatingToTargetItemView _flight = new() { _curveXPosition = Bow, _moveDuration = FlightSeconds, _scaleUpDuration = 0.15f, _scaleBeforeDownDelay = 0.2f, _scaleDownDuration = 0.35f };

    public PickingGameBoardItemComponent(PickingGameStageItemData item, float width, float height)
    {
        Id = item.UniqueId;
        var picture = Icon(item.Id, 100);
        Placing.RectOf(picture).SizeDelta = new Vector2(width, height) * 0.82f;
        Group(width, height, _glow = PickingGameArt.Glow(width * 1.5f, height * 1.5f), picture).With(this);
        SceneObject.Add(_flight);
    }

    public string Id { get; }

    /// <summary>Done when it has arrived.</summary>
    public async Task CollectItem(Vector3 targetPosition, Vector3 targetScale)
    {
        _glow.SceneObject.Active = false;
        var arrived = new TaskCompletionSource();
        await using var ended = Token.Register(() => arrived.TrySetCanceled());
        _flight.AnimateItemToTarget(Transform.Position, targetPosition, true, _ => arrived.TrySetResult(), targetScale);
        await arrived.Task;
    }
}
