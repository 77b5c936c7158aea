namespace Levels;

/// <summary>The player has gone on to what comes after the last level.</summary>
public sealed class EnterEGTSignal : Signal;

/// <summary>Carries whether the collection has something new for the player.</summary>
public sealed class CollectionNotificationUpdateSignal : Signal<bool>;
