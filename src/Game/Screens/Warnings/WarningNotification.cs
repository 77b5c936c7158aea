/*
 * A banner that is built hidden and can be used again and again. Initialize puts in the text and
 * resets scale, position and tint; PlayAnimation then shows it, runs the steps and hides it.
 * Initialize has to come before every run, because a run leaves the banner raised and its text
 * transparent.
 */
using Nelvora.Core.StartUp;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Screens;

/// <summary>The banner: it pops in, rises and fades.</summary>
public sealed class WarningNotification : Component
{
    private readonly Text text;
    private WarningNotificationManagerSO warningNotificationManagerSo = new();
    private Sequence? animation;

    public WarningNotification()
    {
        var banner = new SceneObject("Warning", new RectTransform { SizeDelta = new(1000, 220) });
        text = banner.Add(new Text { Style = Pieces.Title.At(64).On(Pieces.Violet) });
        banner.With(this).Active = false;
    }

    /// <summary>
    /// The key serves as the text both when it has no translation and when no localization service
    /// is registered.
    /// </summary>
    public void Initialize(WarningNotificationManagerSO warningSo, string key) =>
        InitializeWithOutTranslation(warningSo, ServiceLocator.Get<ILocalizationService>()?.GetTranslationOrDefault(key, key) ?? key);

    public void InitializeWithOutTranslation(WarningNotificationManagerSO warningSo, string value)
    {
        warningNotificationManagerSo = warningSo;
        SceneObject.Active = false;
        // A run still going would keep changing scale and position after the reset, and its last
        // step would hide the new message.
        animation?.Kill();
        (text.Value, text.Tint) = (value, Color.White);
        // Zero scale, from which the pop-in grows to 1.
        Transform.LocalScale = default;
        ((RectTransform)Transform).AnchoredPosition = warningSo.startPosition;
    }

    public Sequence PlayAnimation()
    {
        var settings = warningNotificationManagerSo;
        SceneObject.Active = true;
        // The steps run one after another, so the whole takes popInTime, riseDuration and
        // fadeOutDuration together. It is kept for the next reset to stop.
        return animation = Move.Sequence().For(SceneObject)
            .Append(Transform.ScaleTo(1, settings.popInTime).Ease(settings.popInEase))
            .Append(((RectTransform)Transform).AnchoredTo(settings.finalPos, settings.riseDuration).Ease(settings.riseEase))
            .Append(text.FadeTo(0, settings.fadeOutDuration))
            .AppendCall(() => SceneObject.Active = false);
    }
}
