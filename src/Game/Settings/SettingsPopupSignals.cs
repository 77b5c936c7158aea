using Nelvora.Core.Signals;

namespace Nelvora.Game.Settings;

public sealed class SettingsPopupOpenedSignal : Signal;
public sealed class SettingsPopupClosedSignal : Signal;

/// <summary>The settings over a running level: true when they have opened, false when they are closed.</summary>
public sealed class SettingsPopUpInLevelStatusSignal : Signal<bool>;
