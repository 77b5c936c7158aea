using Nelvora.Core.Signals;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>With the icon's id.</summary>
public sealed class IconClickedSignal : Signal<string>;

/// <summary>With the icon's id, as it comes into view.</summary>
public sealed class IconShowSignal : Signal<string>;

/// <summary>With the icon's id, and whether its exclamation mark shows.</summary>
public sealed class IconUpdateExclamationMarkSignal : Signal<string, bool>;
