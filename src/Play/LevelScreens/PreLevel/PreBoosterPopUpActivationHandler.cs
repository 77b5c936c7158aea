using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Lets others take the front for a while.</summary>
public interface IPreBoosterPopUpActivationHandler
{
    bool IsPreBoosterPopUpOpen();
}

/// <summary>Closes the popup when it is asked to, and opens it again as it was.</summary>
public sealed class PreBoosterPopUpActivationHandler : IPreBoosterPopUpActivationHandler, IService
{
    private ScreenArguments? _storedScreenArguments;

    private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    public Task InitializeAsync()
    {
        SignalBus.Get<ClosePreBoosterPopUpSignal>().Subscribe(OnClosePreBoosterPopUp);
        SignalBus.Get<ReopenPreBoosterPopUpSignal>().Subscribe(OnReopenPreBoosterPopUp);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        SignalBus.Get<ClosePreBoosterPopUpSignal>().Unsubscribe(OnClosePreBoosterPopUp);
        SignalBus.Get<ReopenPreBoosterPopUpSignal>().Unsubscribe(OnReopenPreBoosterPopUp);
        return Task.CompletedTask;
    }

    public bool IsPreBoosterPopUpOpen() => Screens?.IsScreenActive(PreBoosterPopUp.ScreenName) == true;

    private void OnClosePreBoosterPopUp()
    {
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
        _storedScreenArguments = null;
    }
}

[RootInstaller]
public sealed class PreBoosterPopupInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PreBoosterPopUpActivationHandler>().AsInterfaces().AsSelf().Single();
        container.Bind<PreBoosterRVCanShowConditions>().As<IPreBoosterRVCanShowConditions>().Single();
    }
}
