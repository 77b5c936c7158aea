/*
 * Announces the steps of a booster's lesson, each as a signal type of its own that carries the
 * BoosterType, so listeners can subscribe to single steps.
 */
using Modules.Booster.Scripts;

namespace Modules.BoosterInventory.Runtime.Signals;

public sealed class BoosterTutorialTriggerMatchedSignal : Signal<BoosterType>;
public sealed class BoosterTutorialPopupOpenedSignal : Signal<BoosterType>;
public sealed class BoosterTutorialButtonClickedSignal : Signal<BoosterType>;

/// <summary>Also sent if the lesson was broken off.</summary>
public sealed class BoosterTutorialEndedSignal : Signal<BoosterType>;
public sealed class BoosterTutorialFreeUsedSignal : Signal<BoosterType>;
