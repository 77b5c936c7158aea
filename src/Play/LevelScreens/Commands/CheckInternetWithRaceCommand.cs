/*
 * Calls back when the player may go on, either at once or through a popup that is given the same
 * callback. CreateAsyncTask wraps this in a task, so that a command can await it before it starts
 * a level. The flag is static, so one warning counts for all later commands.
 */
using Core.BackendEnvironments;
using Modules.OnlineOnlyMode.Service;
using Modules.UI.Settings.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.LevelScreens.Commands;

/// <summary>
/// Warns a player of the masters' levels, once until the program ends, that a level without a connection doesn't count in the race.
/// </summary>
public sealed class CheckInternetWithRaceCommand(Action completed)
{
    private static bool raceWarningDisplayed;

    private readonly INelvoMasterProgressService? _nelvoMasterProgressService = ServiceLocator.Get<INelvoMasterProgressService>();

    /// <summary>Completes when the player may go on.</summary>
    public static Task<bool> CreateAsyncTask()
    {
        var source = new TaskCompletionSource<bool>();
        // TrySetResult allows the callback to come more than once, where SetResult would throw.
        new CheckInternetWithRaceCommand(() => source.TrySetResult(true)).Execute();
        return source.Task;
    }

    public void Execute()
    {
        // The warning needs all of this: not in offline mode, not warned yet, the backend cut off,
        // and a race joined. A missing progress service counts as not joined.
        if (ServiceLocator.Get<IOfflineService>()?.IsOffline == true || raceWarningDisplayed
            || !GameHost.Current.Part<BackendAddress>().IsCutOff || _nelvoMasterProgressService?.HasJoined() != true)
        {
            completed();
            return;
        }
        raceWarningDisplayed = true;
        var (warning, button) =
            (LocalizationUtil.GetTranslation("NO_INTERNET_RACE_PROGRESS_WARNING", fixForRTL: true),
                LocalizationUtil.GetTranslation("CONTINUE", fixForRTL: true));
        // The general popup is tried first. If its service is missing or it doesn't open, the
        // older screen gets the texts made above.
        if (ServiceLocator.Get<IConnectionCheckService>()
            ?.ConnectionLostView.TryShowInternetConnectionLostPopup("CheckInternetWithRaceCommand_Execute", completed) != true)
            UIContainer.Instance?.screenManager?.OpenScreen(
                NoInternetConnectionPopUp.ScreenName,
                new NoInternetConnectionPopUpScreenArguments(completed, warning, NoInternetErrorType.Warning, button));
    }
}
