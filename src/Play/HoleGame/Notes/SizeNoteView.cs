using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>Tells the hole's new size beyond its far rim and what stands there, and goes with it: it covers nothing that one steers at, or that falls in.</summary>
public sealed class SizeNoteView(HoleGameNotificationFlyingItemConfig config, TextStyle style)
    : HoleGameNotificationFlyingItemView(config, style, icon: null), IEachFrame
{
    /// <summary>From its first moment, and still for a while after its last, no other number speaks.</summary>
    public const float QuietSeconds = 1.25f;

    private const float PopSeconds = 0.22f, ReadSeconds = 0.5f, HideSeconds = 0.12f, Overshoot = 2.6f, ShareOfHole = 1 / 160f, BeyondRim = 50;

    private float _size, _room;

    public override async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        Place(data);
        var hole = SceneObject.GetInParents<OverHole>();
        (_size, _room) = (Math.Clamp((hole?.Width ?? 0) * ShareOfHole, 1.7f, 2.1f), hole?.RoomForSight() ?? 0);
        EachFrame();
        Transform.LocalScale = Vector3.Zero;
        await Move.Sequence().For(SceneObject).Append(Transform.ScaleTo(_size, PopSeconds).Ease(Ease.OutBack, Overshoot)).AppendInterval(ReadSeconds).Append(Transform.ScaleTo(0, HideSeconds).Ease(Ease.InQuad));
        GiveWay();
    }

    public void EachFrame() => OverHole.PlaceBeyond(Transform, _size * BeyondRim, _room);
}
