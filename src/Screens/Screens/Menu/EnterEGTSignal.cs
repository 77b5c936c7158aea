using Nelvora.Core.Signals;

namespace Levels;

/// <summary>The player has gone on to what comes after the last level.</summary>
public sealed class EnterEGTSignal : Signal;

/// <summary>Whether the collection has something that the player hasn't seen.</summary>
public sealed class CollectionNotificationUpdateSignal : Signal<bool>;
