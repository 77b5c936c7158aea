/*
 * Opens the popups around the masters' rounds through the screen manager that the UI container
 * holds. The three invitations share one popup and differ only in the type sent with its
 * arguments, next to the caller's callback; the two update popups have screens of their own. The
 * installer binds the class to its interface as a single instance.
 */
using Nelvora.Game.Masters;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Popups.Updates;

namespace Nelvora.Game.Lobby.Masters;

/// <summary>Popups between the regular levels and the masters' rounds, and for levels that this version can't play.</summary>
public interface INelvoMasterViews
{
    void DisplayAllLevelsCompletedPopup(Action? onComplete);
    void DisplayEnterNelvoMasterPopup(Action? onComplete);
    void DisplayClaimNelvoMasterPopup(Action? onComplete);
    void DisplayShouldUpdatePopup(Action? onComplete);
    void DisplayLevelIncompatiblePopup(string errorMessage, int boardId);
}

/// <summary>
/// The statistics are optional: without them the popups open all the same and nothing is reported.
/// </summary>
public sealed class NelvoMasterViews(INelvoMasterStats? stats = null) : INelvoMasterViews
{
    public void DisplayAllLevelsCompletedPopup(Action? onComplete)
    {
        Invite(NelvoMasterRoomsNotCompletedPopupType.Default, onComplete);
        stats?.SendNelvoMasterQualifiedPopUpStat();
    }

    public void DisplayEnterNelvoMasterPopup(Action? onComplete) => Invite(NelvoMasterRoomsNotCompletedPopupType.Join, onComplete);
    public void DisplayClaimNelvoMasterPopup(Action? onComplete) => Invite(NelvoMasterRoomsNotCompletedPopupType.Claim, onComplete);

    public void DisplayShouldUpdatePopup(Action? onComplete)
    {
        Open(UpdatePopUp.ScreenName, new ScreenArguments(onComplete));
        stats?.SendUpdatePopUpShownStat();
    }

    /// <summary>
    /// The message is handed over after the opening, to the screen found under that name. If there
    /// is none, or it is of another type, the message is dropped.
    /// </summary>
    public void DisplayLevelIncompatiblePopup(string errorMessage, int boardId) =>
        (Open(LevelUpdatePopup.ScreenName, new ScreenArguments()) as LevelUpdatePopup)?.Initialize(errorMessage);

    private static void Invite(NelvoMasterRoomsNotCompletedPopupType type, Action? onComplete) =>
        Open(NelvoMasterRoomsNotCompletedPopup.ScreenName, new NelvoMasterRoomsNotCompletedArguments(type, onComplete));

    /// <summary>
    /// The screen is fetched by name in a second step after opening. Without a container or a
    /// manager both steps are skipped and the result is null.
    /// </summary>
    private static Screen? Open(string name, ScreenArguments arguments)
    {
        UIContainer.Instance?.screenManager?.OpenScreen(name, arguments);
        return UIContainer.Instance?.screenManager?.GetScreen(name);
    }
}

[RootInstaller]
public sealed class NelvoMasterViewsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<NelvoMasterViews>().As<INelvoMasterViews>().Single();
}
