/*
 * Covers a page with a panel that names the level at which the daily puzzle opens. OpenDailyPuzzle
 * asks the puzzle's own provider whether it is unlocked, and Open asks QuestData instead. Both
 * pass the answer to Cover, which shows or hides this object and gives the menu the same flag, and
 * TryToOpen then writes the level into the message. Despite its name, the cover is visible while
 * the page is locked.
 */
using System.Globalization;
using Data.DataBaseNS;
using Nelvora.Engine.Views;
using Nelvora.Game.Calendar;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>Lies over the page of who hasn't come far enough yet.</summary>
public sealed class DailyUnlocked : Component
{
    /// <summary>July: nobody knows yet in which month the player will get so far.</summary>
    private const int Preview = 7;

    private const float DaySize = 118;

    private readonly LocalizedText informationText = Label("", Title.On(Violet).At(78), 900);

    public DailyUnlocked()
    {
        var scenery = new MonthScenery();
        // The scenery is empty until a month is shown.
        scenery.Show(Preview);
        Group(0, 0,
            Glass(),
            Panel(1010, 1580,
                scenery.Top(12), Icon("lock", 190).Top(336, 372),
                informationText.Top(540),
                Label("A new puzzle every day, and a prize for a full month", LargeInk, 860, lines: 2).Top(664),
                Column(14, Week(1), Week(8), Week(15)).Top(864),
                Button("OK", GoHome, Green, 520, 160).Bottom(76)).Top(284),
            Ribbon("Daily puzzle", 760, Orange, 130).Top(PageStrip.Below)).Fill().With(this);
    }

    [Sample("dailyLocked")]
    public static SceneObject Locked()
    {
        var page = new DailyUnlocked();
        page.TryToOpen(33);
        return SampleOpening.InLobby(Screen(DaySky(), page.SceneObject, new PageStrip(new BlueLifeCountDownDisplayer(320).Whole)), place: 3);
    }

    /// <summary>
    /// Does nothing when there is no UIContainer.
    /// </summary>
    public static void GoHome() => UIContainer.Instance?.menuManager.OpenPageSlowly(MenuManager.MainScreenIndex);

    public void OpenDailyPuzzle(IDailyPuzzleFtueDataProvider firstSteps)
    {
        Cover(!firstSteps.IsDailyPuzzleUnlocked());
        // Cover has just set Active, so this asks whether the page is locked. The message of a
        // hidden cover is left as it was.
        if (SceneObject.Active)
            TryToOpen(firstSteps.DailyPuzzleUnlockLevel);
    }

    /// <summary>Follows the rule of the older calendar.</summary>
    public void Open()
    {
        Cover(!QuestData.IsDailyQuestUnlocked());
        // The setting names the last level without the page, so 20 becomes "level 21".
        TryToOpen(QuestData.DailyQuestUnlockAfter + 1);
    }

    /// <summary>
    /// Opens nothing, but writes the message. The translation must hold the same placeholder as the
    /// default text, or the level won't appear in it.
    /// </summary>
    public void TryToOpen(int unlockLevel) => informationText.SetNonLocalizedText(
        LocalizationUtil.GetTranslationOrDefault("DAILY_PUZZLE_UNLOCK_AT_LEVEL_PROGRESS", "Unlocks at level {[PROGRESS]}")
            .Replace("{[PROGRESS]}", unlockLevel.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Days that are still to come.</summary>
    private static SceneObject Week(int first) => Row(14, [.. Enumerable.Range(first, DailyPuzzleCalenderData.DaysOfWeek)
        .Select(static day => Card(Lilac, DaySize, DaySize, Label($"{day}", QuietInk.At(52), DaySize).At(0, 2)))]);

    /// <summary>
    /// The object and the menu get one flag, so they agree. Without a UIContainer only the object
    /// changes.
    /// </summary>
    private void Cover(bool isLocked)
    {
        SceneObject.Active = isLocked;
        UIContainer.Instance?.menuManager.ShowLocked(DailyPuzzleLobbyScreen.ScreenName, isLocked);
    }
}
