/*
 * Closes the popup shown before a level on one signal and opens it again on another, with the
 * arguments it had last. The two signal handlers share one stored set of arguments: a close fills
 * it and a reopen empties it, so a reopen with no close before it does nothing. The installer at
 * the end binds this handler as a single instance, next to two other services for levels.
 */
using Core.Signal;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Closes the popup before a level for a while, so that another one can be shown.</summary>
public interface IPreBoosterPopUpActivationHandler
{
    bool IsPreBoosterPopUpOpen();
}

/// <summary>Closes the popup when it is asked to, and opens it again as it was.</summary>
public sealed class PreBoosterPopUpActivationHandler : GameService, IPreBoosterPopUpActivationHandler
{
    private ScreenArguments? _storedScreenArguments;

    /// <summary>
    /// Looked up anew at each use and null while there is no UI container, which is why the callers
    /// below check for null.
    /// </summary>
    private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    public override Task InitializeAsync()
    {
        Listen<ClosePreBoosterPopUpSignal>(OnClosePreBoosterPopUp);
        Listen<ReopenPreBoosterPopUpSignal>(OnReopenPreBoosterPopUp);
        return Task.CompletedTask;
    }

    public bool IsPreBoosterPopUpOpen() => Screens?.IsScreenActive(PreBoosterPopUp.ScreenName) == true;

    private void OnClosePreBoosterPopUp()
    {
        // This also returns when there is no screen manager, and arguments stored earlier then
        // stay as they were.
        if (Screens?.GetScreen(PreBoosterPopUp.ScreenName) is not PreBoosterPopUp popup)
            return;
        _storedScreenArguments = popup.LastScreenArguments;
        Screens.CloseScreen(PreBoosterPopUp.ScreenName);
    }

    private void OnReopenPreBoosterPopUp()
    {
        if (_storedScreenArguments == null)
            return;
        Screens?.OpenScreen(PreBoosterPopUp.ScreenName, _storedScreenArguments);
        // Emptied so that a second reopen signal can't open the popup again from the same close.
        _storedScreenArguments = null;
    }
}

[RootInstaller]
public sealed class PreBoosterPopupInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PreBoosterPopUpActivationHandler>().AsInterfaces().AsSelf().Single();
        container.Bind<NextLevel>().As<INextLevel>().Single();
        container.Bind<PreBoosterRVCanShowConditions>().As<IPreBoosterRVCanShowConditions>().Single();
    }
}
