using System.Globalization;
using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>What the hole gains bite after bite is one number at its rim, which adds up until it rests for a moment.</summary>
public sealed class GainNoteView(HoleGameNotificationFlyingItemConfig config, TextStyle style, string? icon = null)
    : HoleGameNotificationFlyingItemView(config, style, icon), IEachFrame
{
    private const float ReadSeconds = 0.8f, HideSeconds = 0.15f, PopSeconds = 0.2f, Bite = 1.3f;

    /// <summary>Of the hole's width, from its middle; the number's own half is added.</summary>
    private const float Aside = 0.52f, Above = 0.1f;

    private OverHole? _hole;
    private FlyingNotificationData? _first;
    private Movement? _pop;
    private int _sum;
    private float _left;

    /// <summary>While it is read, and for more of the same.</summary>
    public bool Takes(FlyingNotificationData more) => _left > 0 && more.VariantId == _first?.VariantId;

    public void Add(FlyingNotificationData more)
    {
        _sum += int.Parse(more.Param, CultureInfo.InvariantCulture);
        _left = ReadSeconds;
        Place(_first! with { Param = _sum.ToLocalizedIntFormatNumber("N0") });
        EachFrame();
        _pop?.Kill();
        Transform.LocalScale = new Vector3(Bite);
        _pop = Transform.ScaleTo(1, PopSeconds).Ease(Ease.OutQuad).For(SceneObject);
    }

    public override async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        (_first, _sum, _hole) = (data, 0, SceneObject.GetInParents<OverHole>());
        Add(data);
        while (this.Alive() && (_left -= GameHost.Current.Clock.Delta) > 0)
            await Wait.NextFrame();
        if (!this.Alive())
            return;
        _pop?.Kill();
        await Transform.ScaleTo(0, HideSeconds).Ease(Ease.InQuad).For(SceneObject);
        GiveWay();
        Transform.LocalScale = Vector3.One;
    }

    /// <summary>On the hole's right, or where the screen ends there, on its left.</summary>
    public void EachFrame()
    {
        if (_hole is not { Width: > 0 and var width } hole)
            return;
        if (hole.HasLock)
            GiveWay();
        var half = WidthOfWords / 2;
        var aside = new Vector3(width * Aside + half, 0, 0);
        var end = Transform.Parent!.ToWorld(hole.Middle + aside + new Vector3(half, 0, 0)).X;
        var isFree = end < -GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(Vector2.Zero).X;
        Transform.LocalPosition = hole.Middle + (isFree ? aside : -aside) + new Vector3(0, width * Above, 0);
    }
}
