using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>
/// Shows the hole's new size beyond its far rim, and moves with the hole. There it covers neither the way ahead nor falling things.
/// </summary>
public sealed class SizeNoteView(HoleGameNotificationFlyingItemConfig config, TextStyle style)
    : HoleGameNotificationFlyingItemView(config, style, icon: null), IEachFrame
{
    /// <summary>No thing tells the size that it needs while this one can be read.</summary>
    public const float QuietSeconds = 1.25f;

    private const float PopSeconds = 0.12f, ReadSeconds = 0.22f, HideSeconds = 0.08f, Overshoot = 2.2f, ShareOfHole = 1 / 220f, BeyondRim = 56;

    private float _size, _room, _left;

    public override async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        Place(data);
        var hole = SceneObject.GetInParents<OverHole>();
        _size = Math.Clamp((hole?.Width ?? 0) * ShareOfHole, 1.3f, 1.55f);
        _room = hole?.RoomForSight() ?? 0;
        _left = PopSeconds + ReadSeconds;
        EachFrame();
        Transform.LocalScale = Vector3.Zero;
        _ = Transform.ScaleTo(_size, PopSeconds).Ease(Ease.OutBack, Overshoot);
        while (this.Alive() && _left > 0)
            await Wait.NextFrame();
        if (!this.Alive())
            return;
        await Transform.ScaleTo(0, HideSeconds).Ease(Ease.InQuad);
        GiveWay();
    }

    public void EachFrame()
    {
        _left -= GameHost.Current.Clock.Delta;
        OverHole.PlaceBeyond(Transform, _size * BeyondRim, _room);
    }
}
