using System.Globalization;
using Data.DataBaseNS;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Menu;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>Lies over the page of who hasn't come far enough yet.</summary>
public sealed class DailyUnlocked : Component
{
    private readonly LocalizedText informationText = Label("", Title.On(Violet).At(70), 800);

    public DailyUnlocked() => Group(0, 0,
        Glass(),
        Ribbon("Daily puzzle", 760, Orange, 130).Top(420),
        Icon("calendar", 420).At(0, 100), Icon("lock", 190).At(150, -50),
        Panel(900, 580,
            informationText.Top(60), Label("A new puzzle every day, and a prize for a full month", LargeInk, 780, lines: 3).Top(160),
            Button("OK", GoHome, Green, 420, 140).Bottom(44)).At(0, -510)).Fill().With(this);

    public static void GoHome() => UIContainer.Instance?.menuManager.OpenPageSlowly(MenuManager.MainScreenIndex);

    public void OpenDailyPuzzle(IDailyPuzzleFtueDataProvider? firstSteps)
    {
        Cover(firstSteps?.IsDailyPuzzleUnlocked() != true);
        if (SceneObject.Active)
            TryToOpen(firstSteps?.DailyPuzzleUnlockLevel ?? 0);
    }

    /// <summary>Follows the rule of the older calendar.</summary>
    public void Open()
    {
        Cover(!QuestData.IsDailyQuestUnlocked());
        TryToOpen(QuestData.DailyQuestUnlockAfter + 1);
    }

    public void TryToOpen(int unlockLevel) => informationText.SetNonLocalizedText(
        LocalizationUtil.GetTranslationOrDefault("DAILY_PUZZLE_UNLOCK_AT_LEVEL_PROGRESS", "Unlocks at level {[PROGRESS]}")
            .Replace("{[PROGRESS]}", unlockLevel.ToString(CultureInfo.InvariantCulture)));

    private void Cover(bool isLocked)
    {
        SceneObject.Active = isLocked;
        UIContainer.Instance?.menuManager.ShowLocked(DailyPuzzleLobbyScreen.ScreenName, isLocked);
    }
}
