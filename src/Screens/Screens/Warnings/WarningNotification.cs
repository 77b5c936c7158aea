/*
 * Keeps one banner object and reuses it for every warning. Both initializers leave it hidden at
 * its start position with scale 0 and full alpha, and PlayAnimation then shows it and runs the
 * steps one after another. One of them must therefore come before each PlayAnimation, which also
 * takes its times and places from the settings they store.
 */
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens;

/// <summary>The banner: it pops in, rises and fades.</summary>
public sealed class WarningNotification : Component
{
    private readonly LocalizedText text;
    private readonly CanvasGroup _group;
    private WarningNotificationManagerSO warningNotificationManagerSo = new();
    private Sequence? animation;

    public WarningNotification()
    {
        text = Ribbon("", 960, Violet, 140);
        _group = text.Whole.With(this).Add(new CanvasGroup());
        SceneObject.Active = false;
    }

    public void Initialize(WarningNotificationManagerSO warningSo, string key)
    {
        // Resets with an empty text first, so that only the localized one is left to set.
        InitializeWithOutTranslation(warningSo, "");
        text.SetLocalization(key, key);
    }

    public void InitializeWithOutTranslation(WarningNotificationManagerSO warningSo, string value)
    {
        warningNotificationManagerSo = warningSo;
        SceneObject.Active = false;
        // A sequence still running would go on moving, scaling and fading the banner under the new
        // message.
        animation?.Kill();
        text.SetNonLocalizedText(value);
        _group.Alpha = 1;
        Transform.LocalScale = default;
        ((RectTransform)Transform).AnchoredPosition = warningSo.startPosition;
    }

    public Sequence PlayAnimation()
    {
        var settings = warningNotificationManagerSo;
        SceneObject.Active = true;
        return animation = Move.Sequence().For(SceneObject)
            .Append(Transform.ScaleTo(1, settings.popInTime).Ease(settings.popInEase))
            .Append(((RectTransform)Transform).AnchoredTo(settings.finalPos, settings.riseDuration).Ease(settings.riseEase))
            .Append(_group.FadeTo(0, settings.fadeOutDuration))
            .AppendCall(() => SceneObject.Active = false);
    }
}
