/*
 * Translates a reminder's text, then puts the translated pass name wherever {[NELVO_PASS_NAME]}
 * stands in it; a text without that placeholder comes back as translated.
 */
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Reminders;

namespace Nelvora.Features.WeeklyPass.Week;

/// <summary>Names the pass in its reminders.</summary>
internal sealed class NelvoPassNotificationStringManipulator : ILocalizationStringManipulator
{
    public string GetTranslatedString(string localizationId) => LocalizationUtil.GetTranslation(localizationId)
        .Replace("{[NELVO_PASS_NAME]}", LocalizationUtil.GetTranslation("NELVO_PASS_NAME"));
}
