using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>Shows the hole's new size in the place of the label that always tells it, as if that jumped up and glowed.</summary>
public sealed class SizeNoteView(HoleGameNotificationFlyingItemConfig config, TextStyle style)
    : HoleGameNotificationFlyingItemView(config, style, icon: null), IAfterFrame
{
    /// <summary>No thing tells the size that it needs while this one can be read.</summary>
    public const float QuietSeconds = 1.25f;

    internal const float Seconds = PopSeconds + ReadSeconds + SettleSeconds;
    private const float PopSeconds = 0.14f, ReadSeconds = 0.3f, SettleSeconds = 0.12f, Overshoot = 2.2f, Large = 1.4f;

    public override async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        Place(data);
        await Move.Sequence().For(SceneObject)
            .Append(Transform.ScaleTo(Large, PopSeconds).Ease(Ease.OutBack, Overshoot))
            .Insert(PopSeconds + ReadSeconds, Transform.ScaleTo(1, SettleSeconds).Ease(Ease.InQuad));
        GiveWay();
    }

    public void AfterFrame() => Transform.Position = HoleSizeLabel.PlaceFor(Transform.Position.Z, Transform.LocalScale.X);
}
