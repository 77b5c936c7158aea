using System.Globalization;
using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>
/// Adds up what the hole gains bite after bite, and shows the sum when the hole rests for a moment or has eaten for long. The number comes out of the
/// ring that it has filled, and sinks back into it.
/// </summary>
public sealed class GainNoteView(HoleGameNotificationFlyingItemConfig config, TextStyle style, string? icon = null)
    : HoleGameNotificationFlyingItemView(config, style, icon), IAfterFrame
{
    private const float LongSeconds = 5, PopSeconds = 0.2f, ReadSeconds = 0.5f, HideSeconds = 0.25f, BeyondRim = 44;

    private OverHole? _hole;
    private FlyingNotificationData? _first;
    private int _sum;
    private float _rested, _eaten, _room;

    private bool IsDue => (_rested >= RestSeconds || _eaten >= LongSeconds) && _hole?.TellsSize != true;

    /// <summary>True for money and time. They are shown before experience, which comes with every bite.</summary>
    public required bool IsRare { get; init; }

    /// <summary>The sum is shown once nothing has been added for so long.</summary>
    public required float RestSeconds { get; init; }

    public bool Takes(FlyingNotificationData more) => more.VariantId == _first?.VariantId;

    public void Add(FlyingNotificationData more)
    {
        _sum += int.Parse(more.Param, CultureInfo.InvariantCulture);
        _rested = 0;
    }

    /// <summary>Drops the sum, since something else is shown instead.</summary>
    public void Forget()
    {
        _sum = 0;
        GiveWay();
    }

    public override async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        _first = data;
        _sum = 0;
        _eaten = 0;
        _hole = SceneObject.GetInParents<OverHole>();
        GiveWay();
        Add(data);
        while (this.Alive() && _sum > 0)
        {
            if (IsDue)
                await Tell();
            else
                await Wait.NextFrame();
        }
    }

    private async Task Tell()
    {
        Place(_first! with { Param = _sum.ToLocalizedIntFormatNumber("N0") });
        _sum = 0;
        _eaten = 0;
        _room = _hole?.RoomForSight() ?? 0;
        Transform.LocalScale = Vector3.Zero;
        Follow();
        await Move.Sequence()
            .For(SceneObject)
            .Append(Transform.ScaleTo(1, PopSeconds).Ease(Ease.OutBack))
            .AppendInterval(ReadSeconds)
            .Append(Transform.ScaleTo(0, HideSeconds).Ease(Ease.InQuad));
        GiveWay();
    }

    public void AfterFrame()
    {
        var seconds = GameHost.Current.Clock.Delta;
        _rested = _rested + seconds;
        _eaten = _eaten + seconds;
        if (_hole?.TellsSize == true)
            GiveWay();
        Follow();
    }

    private void Follow() => OverHole.PlaceBeyond(Transform, BeyondRim * Transform.LocalScale.X, _room);
}
