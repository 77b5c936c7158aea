/*
 * Shows a sample screen with one card for each reminder. Create takes the planned reminders from
 * the running game and, when there are none, falls back to Possible, which builds entries from
 * notification definitions. Row turns each entry into a card, and Said makes its lines of text.
 */
using Core;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Reminders;

/// <summary>Lists the planned reminders or, without any, all possible ones.</summary>
internal static class RemindersPage
{
    [Sample("reminders")]
    public static SceneObject Create()
    {
        var planned = GameHost.Current.Part<PlannedReminders>().All;
        return Screen(
            DaySky(),
            Ribbon("Reminders", 800, Orange).Top(110),
            Column(30, [.. (planned.Count > 0 ? planned : Possible()).Select(Row)]).Top(340));
    }

    private static IEnumerable<PlannedReminder> Possible()
    {
        // The index also spaces the due times: indexes 0, 1 and 2 give 2, 24 and 46 hours from
        // now. A definition that loads as null is skipped, but the others keep their index, so its
        // time stays a gap.
        foreach (var (index, name) in new[] { LifeSystemNotifications.Definition, "StuckAtLevelNotification", "StuckAtLevelNotification2" }.Index())
            if (GameHost.Current.Part<ContentResources>().Load<NotificationSO>(name) is { } definition)
                yield return new(
                    index,
                    LocalizationUtil.GetTranslation(definition.HeaderTextLocalizationId),
                    LocalizationUtil.GetTranslation(definition.BodyTextLocalizationId),
                    DeviceClock.UtcNow.AddHours(2 + index * 22), "");
    }

    private static SceneObject Row(PlannedReminder reminder) => Card(Cream, 980, 300,
        Icon("bell", 150).Left(30),
        Said(reminder.Title, LargeInk, 740).At(90, 98),
        Said(reminder.Text, Ink, 740, lines: 2).At(90, 0),
        Said($"{reminder.Due.ToLocalTime():ddd d MMM, HH:mm}", SmallInk, 740).At(90, -100)).Whole;

    private static SceneObject Said(string words, TextStyle style, float width, int lines = 1)
    {
        // The label starts empty because the words are finished text, not a localization id, and
        // so must go in through SetNonLocalizedText.
        var label = Label("", style, width, align: -1, lines: lines);
        label.SetNonLocalizedText(words);
        return label.Whole;
    }
}
