using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>How one kind of note flies: seconds, and units of the canvas's world.</summary>
public sealed record HoleGameNotificationFlyingItemConfig
{
    public float fadeDelay { get; init; } = 0.35f;
    public float speed { get; init; } = 0.35f;
    public float flyUpAmount { get; init; } = 0.2f;
    public Ease speedEase { get; init; } = Ease.OutCubic;
    public Ease fadeEase { get; init; } = Ease.Linear;

    /// <summary>The random range around its place in which a note begins, so that notes don't cover each other.</summary>
    public float minXOffset { get; init; }
    public float maxXOffset { get; init; }
    public float minYOffset { get; init; }
    public float maxYOffset { get; init; }

    public float Seconds => flyUpAmount / speed;
}

/// <summary>A few words that rise and fade.</summary>
public class HoleGameNotificationFlyingItemView : Component
{
    private const float Width = 900, IconSize = 84;

    protected readonly HoleGameNotificationFlyingItemConfig config;
    private readonly LocalizedText _text;
    private readonly Text _letters;
    private readonly Image? _icon;

    public HoleGameNotificationFlyingItemView(HoleGameNotificationFlyingItemConfig config, TextStyle style, string? icon)
    {
        this.config = config;
        _text = Label("", style, Width);
        _letters = _text.SceneObject.Get<Text>()!;
        Content = Group(Width, 100, _text.At(icon == null ? 0 : IconSize / 2, 0));
        if (icon != null)
            Content.Add(_icon = Icon(icon, IconSize));
        Group(Width, 100, Content.At(0, 0)).With(this);
    }

    protected SceneObject Content { get; }

    /// <summary>Shows the message in flight. Completes when it has faded.</summary>
    public virtual async Task PlayFlyAnimation(FlyingNotificationData data)
    {
        Place(data);
        _icon?.Tint = Color.White;
        var flight = Move.Sequence().For(SceneObject).Append(Rise()).Insert(config.fadeDelay, Fade());
        if (_icon != null)
            _ = flight.Insert(config.fadeDelay, _icon.FadeTo(0, FadeSeconds).Ease(config.fadeEase));
        await flight;
    }

    /// <summary>A newer note has more information, so this one becomes invisible.</summary>
    public void GiveWay() => Placing.RectOf(this).MotionAlpha = 0;

    protected float FadeSeconds => MathF.Max(config.Seconds - config.fadeDelay, 0);

    protected void Place(FlyingNotificationData data)
    {
        _text.SetLocalization(data.Key, data.DefaultText, data.Param);
        _letters.Style = _letters.Style.At(data.FontSize);
        _letters.Tint = Color.White;
        _icon?.At(-_letters.Layout.Size.X / 2, 0);
        Transform.LocalScale = Vector3.One;
        Placing.RectOf(this).MotionAlpha = 1;
        Transform.Position = data.Position + new Vector3(
            Between(config.minXOffset, config.maxXOffset), Between(config.minYOffset, config.maxYOffset), 0);
    }

    /// <summary>Rises from its container, which may move meanwhile.</summary>
    protected Tween<Vector3> Rise()
    {
        var target = Transform.Position + new Vector3(0, config.flyUpAmount, 0);
        return Transform.LocalTo(Transform.Parent?.ToLocal(target) ?? target, config.Seconds).Ease(config.speedEase);
    }

    protected Tween<float> Fade() => _letters.FadeTo(0, FadeSeconds).Ease(config.fadeEase);

    /// <summary>Doesn't use the level's random numbers, so that the level itself isn't changed.</summary>
    private static float Between(float min, float max) => min + Random.Shared.NextSingle() * (max - min);
}
