/*
 * Keeps a register of the open legacy popups by name, fed by the signals that PopUp sends, and
 * closes them all on request. The installer binds one instance under its interfaces.
 */
using Nelvora.Game.Screens;
using UI.PopUpNs.Signals;

namespace UI.PopUpNs;

public interface ILegacyPopUpsProvider
{
    Task CloseAllLegacyPopUps();
}

/// <summary>Knows which legacy popups are open.</summary>
public sealed class LegacyPopUpsProvider : GameService, ILegacyPopUpsProvider
{
    private readonly Dictionary<string, PopUp> _openedPopUps = [];

    public override Task InitializeAsync()
    {
        Listen<LegacyPopUpActivatedSignal>(OnActivated);
        Listen<LegacyPopUpDeactivatedSignal>(OnDeactivated);
        return Task.CompletedTask;
    }

    public async Task CloseAllLegacyPopUps()
    {
        var screens = UIContainer.Instance?.screenManager;
        // Works on a copy of the names, because closing a popup can change the dictionary through
        // the signals, and so can others during the await.
        foreach (var name in _openedPopUps.Keys.ToArray())
        {
            // In other builds, it is a separate asset, which is released when it has faded out.
            if (name == "PiggyBankPopUp" && screens != null)
                await screens.CloseScreenAsync(name);
            else
                screens?.CloseScreen(name);
            // The name goes even if no signal came for it; removing one that is already gone does
            // nothing.
            _openedPopUps.Remove(name);
        }
    }

    /// <summary>
    /// A popup that is activated again under the same name replaces its entry, so each name is
    /// closed once.
    /// </summary>
    private void OnActivated(PopUp popUp) => _openedPopUps[popUp.GetName()] = popUp;
    private void OnDeactivated(PopUp popUp) => _openedPopUps.Remove(popUp.GetName());
}

[RootInstaller]
public sealed class LegacyPopUpInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LegacyPopUpsProvider>().AsInterfaces().Single();
}
