using Nelvora.Game.Screens;
using UI.PopUpNs;

namespace Nelvora.Game.Settings;

/// <summary>The settings that open over a screen.</summary>
public abstract class SettingsPopUpBase : PopUp
{
    public virtual void OnExitButtonDown() => UIContainer.Instance?.screenManager?.CloseScreen(GetName());
}
