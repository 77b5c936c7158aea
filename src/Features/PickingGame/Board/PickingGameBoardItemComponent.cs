using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.Common.Common.UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>A treasure behind the wall. It is created only when one of its tiles has been removed, since its glow would give it away.</summary>
public sealed class PickingGameBoardItemComponent : Component
{
    private const float Bow = 0.9f, FlightSeconds = 0.7f;

    private readonly PickingGameStageItemData _item;
    private readonly PickingGameItemData _kind;
    private readonly SceneObject _picture;
    private readonly AnimatingToTargetItemView _flight = new() { _curveXPosition = Bow, _moveDuration = FlightSeconds };

    public PickingGameBoardItemComponent(PickingGameStageItemData item, PickingGameItemData kind, float tileSize)
    {
        _item = item;
        _kind = kind;
        var (width, height) = (kind.Width * tileSize, kind.Height * tileSize);
        _picture = Icon(item.Id, 100);
        Placing.RectOf(_picture).SizeDelta = new Vector2(width, height) * 0.82f;
        Glow = PickingGameArt.Glow(width * 1.5f, height * 1.5f).SceneObject;
        Group(width, height, _picture).With(this);
        SceneObject.Add(_flight);
    }

    public string Id => _item.UniqueId;
    public PickingGameItemData Kind => _kind;

    /// <summary>The glow on the ground around it, never outside.</summary>
    public SceneObject Glow { get; }

    public bool IsLaidOpen { get => SceneObject.Active; set => SceneObject.Active = Glow.Active = value; }

    public bool LiesUnder(int x, int y) => x >= _item.X && x < _item.X + _kind.Width && y >= _item.Y && y < _item.Y + _kind.Height;

    /// <summary>Makes the treasure wobble, as if it wants to be dug out.</summary>
    public void Wobble()
    {
        var motion = PartMotion.Of(_picture);
        motion.Wiggle(9, 0.9f);
        motion.Scale(1, 0.9f).From(new Vector2(1.12f)).Ease(Ease.OutElastic);
    }

    /// <summary>Lets the treasure fly into the box. Completes when it has arrived.</summary>
    public async Task CollectItem(Vector3 targetPosition, Vector3 targetScale)
    {
        Glow.Destroy();
        var arrived = new TaskCompletionSource();
        await using var ended = Token.Register(() => arrived.TrySetCanceled());
        _ = Transform.ScaleTo(targetScale, FlightSeconds).Ease(Ease.InCubic);
        _flight.AnimateItemToTarget(Transform.Position, targetPosition, withScaleUpAndDown: false, _ => arrived.TrySetResult(), targetScale);
        await arrived.Task;
    }
}
