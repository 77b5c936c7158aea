using Nelvora.Game.Screens;

namespace Modules.UI.Settings.Scripts;

/// <summary>Raised by the button, just before the settings open and whenever they close.</summary>
public sealed class SettingsPopupOpenedSignal : Signal;
public sealed class SettingsPopupClosedSignal : Signal;

/// <summary>The newer menu has opened.</summary>
public sealed class HamburgerMenuPopupOpenedSignal : Signal;

/// <summary>The settings over the lobby: true when they have opened, false when they have closed. The game itself has no listener for it.</summary>
public sealed class SettingsPopUpStatusSignal : Signal<bool>;

/// <summary>The same over a running level.</summary>
public sealed class SettingsPopUpInLevelStatusSignal : Signal<bool>;

/// <summary>Arguments for the settings: from where they are opened, and what to call when they close.</summary>
public sealed class SettingsScreenArguments(SettingsScreenOpenButton.Location location, Action? onCompleteAction) : ScreenArguments(onCompleteAction)
{
    public SettingsScreenOpenButton.Location location { get; } = location;
}

/// <summary>The player's switch for reminders, or the device's leave for them, may have changed; says where.</summary>
public sealed class NotificationsStateUpdatedSignal : Signal<string>;
