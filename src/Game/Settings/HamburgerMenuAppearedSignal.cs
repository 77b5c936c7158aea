namespace Modules.UI.Settings.Signals;

/// <summary>The lobby shows the newer menu's button.</summary>
public sealed class HamburgerMenuAppearedSignal : Signal;
