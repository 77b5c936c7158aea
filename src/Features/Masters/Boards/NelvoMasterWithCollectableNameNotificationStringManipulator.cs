/*
 * Puts the gem's name, fixed at construction, in every place of the translated text that holds the
 * placeholder. A text without the placeholder stays unchanged.
 */
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Reminders;

namespace Nelvora.Features.Masters.Boards;

/// <summary>Names the gem that can still be won.</summary>
internal sealed class NelvoMasterWithCollectableNameNotificationStringManipulator(string gem) : ILocalizationStringManipulator
{
    public string GetTranslatedString(string localizationId) =>
        LocalizationUtil.GetTranslation(localizationId).Replace("{[COLLECTABLE.NAME]}", gem);
}
