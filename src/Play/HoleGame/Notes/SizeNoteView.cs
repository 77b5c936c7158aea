using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>Tells the hole's new size, or the one that it lacks, before its near rim, and goes with it: there it covers neither what falls nor what comes next.</summary>
public sealed class SizeNoteView(HoleGameNotificationFlyingItemConfig config, TextStyle style, SceneObject? sign = null)
    : HoleGameNotificationFlyingItemView(config, style, icon: null, sign), IEachFrame
{
    private const float PopSeconds = 0.3f, HideSeconds = 0.15f, ShareOfHole = 1 / 200f, BelowHole = 2.5f, AboveHole = -0.9f;

    /// <summary>A sign is higher than words, and as wide as most of the screen.</summary>
    private const float BelowRim = 70, LargestSign = 0.95f, HalfSign = 1.65f;

    /// <summary>Below that, in the canvas's world, the boosters lie.</summary>
    private const float Lowest = -3.55f;

    private Func<bool>? _isStillTrue;
    private OverHole? _hole;

    public float ReadSeconds { get; init; } = 0.8f;

    public override async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        Place(data);
        _isStillTrue = data.IsStillTrue;
        _hole = SceneObject.GetInParents<OverHole>();
        EachFrame();
        var size = IsSign ? LargestSign : Math.Clamp((_hole?.Width ?? 0) * ShareOfHole, 1.2f, 1.8f);
        Transform.LocalScale = Vector3.Zero;
        await Move.Sequence().For(SceneObject).Append(Transform.ScaleTo(size, PopSeconds).Ease(Ease.OutBack)).AppendInterval(ReadSeconds).Append(Transform.ScaleTo(0, HideSeconds).Ease(Ease.InQuad));
        // It is put away until the next time, and what has no size loses how it stands.
        GiveWay();
        Transform.LocalScale = Vector3.One;
    }

    /// <summary>The camera may be on its way from far above. Over the boosters the words would be hidden: there they stand beyond the hole.</summary>
    public void EachFrame()
    {
        var middle = _hole?.Middle ?? Vector3.Zero;
        Transform.LocalPosition = BelowHole * middle - new Vector3(0, IsSign ? BelowRim : 0, 0);
        if (Transform.Position.Y < Lowest)
            Transform.LocalPosition = AboveHole * middle;
        if (IsSign)
        {
            var edge = MathF.Max(-GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(Vector2.Zero).X - HalfSign, 0);
            Transform.Position = Transform.Position with { X = Math.Clamp(Transform.Position.X, -edge, edge) };
        }
        if (_isStillTrue?.Invoke() == false)
            GiveWay();
    }
}
