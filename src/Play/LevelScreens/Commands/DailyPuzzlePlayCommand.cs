/*
 * Leads from a tap on "Play" to the start of a daily level, through checks that can each end the
 * way. The boards come first, then the ticket, then the race warning, and only after these are the
 * popups closed and the game started. InitPreLevelParams affects nothing but what the popup about
 * missing tickets is told.
 */
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using UI.ScreenNS.DailyQuestLobbyScreenNS.DailyPuzzleV2;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS.DailyPuzzleV2
{
    /// <summary>How the player came to a daily level without having a ticket.</summary>
    public sealed class DailyPuzzleOutOfTicketsArguments(bool openedFromFailLevel, ButtonLocation buttonLocation) : ScreenArguments
    {
        public bool OpenedFromFailLevel => openedFromFailLevel;
        public ButtonLocation ButtonLocation => buttonLocation;
    }
}

namespace Nelvora.Game.LevelScreens.Commands
{
    /// <summary>"Play" for a daily level. It takes a ticket instead of a life, and has no popup before it.</summary>
    public sealed class DailyPuzzlePlayCommand(GameState willOpenGameState, Container container, IDailyPuzzleController? dailyPuzzleController = null)
    {
        private const int Seconds = 5;

        /// <summary>
        /// These values hold if InitPreLevelParams isn't called.
        /// </summary>
        private ButtonLocation _buttonLocation = ButtonLocation.Other;
        private bool _openedFromFailLevel;

        private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

        public void InitPreLevelParams(ButtonLocation buttonLocation, bool openedFromFailLevel) =>
            (_buttonLocation, _openedFromFailLevel) = (buttonLocation, openedFromFailLevel);

        public void Execute() => ExecuteAsync().Forget();

        private async Task ExecuteAsync()
        {
            // Skipped only if the controller is there and says IsVorlandaAlgo. Without a
            // controller the boards are checked. After a false, the check has dealt with the
            // message itself, so nothing more is shown here.
            if (dailyPuzzleController?.IsVorlandaAlgo != true && !await EnsureAttemptBoardsExist())
                return;
            if (!BlueHeartsSystemData.CanUseBlueLives)
            {
                Screens?.OpenScreen("DailyPuzzleOutOfTicketsPopup", new DailyPuzzleOutOfTicketsArguments(_openedFromFailLevel, _buttonLocation));
                return;
            }
            // Waits for the player's answer if there is a warning, and otherwise goes on at once.
            await CheckInternetWithRaceCommand.CreateAsyncTask();
            Screens?.CloseAllPopUpsUntilScreen();
            GameStateManager.Instance?.StartGame(GameState.DAILYQUEST);
        }

        /// <summary>
        /// Asks for the boards of one attempt. WaitsForDownload stays false, so after at most 5
        /// seconds a second look at the boards decides, even if the download is still running.
        /// </summary>
        private Task<bool> EnsureAttemptBoardsExist() => container.Create<AttemptBoardsCheck>(
            new AttemptBoardsPlan(willOpenGameState, "DailyPuzzlePlayCommand_EnsureAttemptBoardsExist")
            {
                FutureAttempts = 1,
                MostSeconds = Seconds,
                LoadingCause = "levels_ota",
            }).Run();
    }
}
