using Nelvora.Core.Signals;

namespace Nelvora.Game.Settings;

public sealed class SettingsPopupOpenedSignal : Signal;
public sealed class SettingsPopupClosedSignal : Signal;
