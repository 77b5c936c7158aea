using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>Tells the hole's new size before its near rim, and goes with it: there it covers neither what falls nor what comes next.</summary>
public sealed class SizeNoteView(HoleGameNotificationFlyingItemConfig config, TextStyle style)
    : HoleGameNotificationFlyingItemView(config, style, icon: null), IEachFrame
{
    /// <summary>From its first moment to its last.</summary>
    public const float Seconds = PopSeconds + ReadSeconds + HideSeconds;

    private const float PopSeconds = 0.3f, ReadSeconds = 0.8f, HideSeconds = 0.15f, ShareOfHole = 1 / 200f, BelowHole = 2.5f, AboveHole = -0.9f;

    /// <summary>Below that, in the canvas's world, the boosters lie.</summary>
    private const float Lowest = -3.55f;

    private OverHole? _hole;
    private float _side;

    public override async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        Place(data);
        _hole = SceneObject.GetInParents<OverHole>();
        _side = BelowHole;
        Follow();
        if (Transform.Position.Y < Lowest)
            _side = AboveHole;
        EachFrame();
        var size = Math.Clamp((_hole?.Width ?? 0) * ShareOfHole, 1.2f, 1.8f);
        Transform.LocalScale = Vector3.Zero;
        await Move.Sequence().For(SceneObject).Append(Transform.ScaleTo(size, PopSeconds).Ease(Ease.OutBack)).AppendInterval(ReadSeconds).Append(Transform.ScaleTo(0, HideSeconds).Ease(Ease.InQuad));
        // It is put away until the next time, and what has no size loses how it stands.
        GiveWay();
        Transform.LocalScale = Vector3.One;
    }

    /// <summary>Over the boosters the words would be hidden: who grows there reads them beyond the hole. They keep their side, and stop where the boosters begin.</summary>
    public void EachFrame()
    {
        Follow();
        if (Transform.Position.Y < Lowest)
            Transform.Position = Transform.Position with { Y = Lowest };
    }

    /// <summary>The camera may be on its way from far above.</summary>
    private void Follow() => Transform.LocalPosition = _side * (_hole?.Middle ?? Vector3.Zero);
}
