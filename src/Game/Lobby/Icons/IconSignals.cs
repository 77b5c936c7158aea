namespace Nelvora.Game.Lobby.Icons;

/// <summary>Carries the icon's id.</summary>
public sealed class IconClickedSignal : Signal<string>;

/// <summary>Sent when the icon becomes visible. Carries its id.</summary>
public sealed class IconShowSignal : Signal<string>;

/// <summary>Carries the icon's id, and whether its exclamation mark is visible.</summary>
public sealed class IconUpdateExclamationMarkSignal : Signal<string, bool>;
