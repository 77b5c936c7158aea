using Data;
using Modules.Booster.Scripts;

namespace Nelvora.Game.Boosters;

public enum BoosterTimerStateKind { None, Continue, Pause }

/// <summary>The buttons of boosters must update their amounts and prices.</summary>
public sealed class UpdateBoosterButtonUISignal : Signal;

/// <summary>A free booster that was waiting for the player now begins, and its button shows that.</summary>
public sealed class PlayBoosterButtonTimerTutorialAnimationSignal : Signal<BoosterType>;

/// <summary>Comes when the player buys from the offer that the booster's own button has opened.</summary>
public sealed class BoosterBoughtSignal : Signal<GiftData>;

/// <summary>The game itself has no listener for it.</summary>
public sealed class BoosterButtonTimerPauseSignal : Signal<BoosterType, BoosterTimerStateKind>;
