using Modules.HoleGame.Runtime.Data;

namespace Modules.HoleGame.Runtime.Data
{
    public enum HoleGameLoseReason { BombExploded = 1, TimeOver = 2 }

    /// <summary>The number of special items in a level, and how many were swallowed. Views use this same object.</summary>
    public sealed class HoleGameSpecialItemData
    {
        public int Goal { get; set; }
        public int CollectedAmount { get; set; }
    }
}

namespace Nelvora.Game.HoleGame.Signals
{
    /// <summary>Everything is built and play begins.</summary>
    public sealed class HoleGameLevelStartedSignal : Signal<HoleGameLevelState>;
    public sealed class HoleGameLevelUnloadSignal : Signal;
    public sealed class HoleGameItemsViewInitializedSignal : Signal;

    /// <summary>The level is won; with the seconds until the win screen.</summary>
    public sealed class HoleGameGoalsReachedSignal : Signal<float>;

    /// <summary>The last goal has its tick: from here on the win is cheered.</summary>
    public sealed class HoleGameAllGoalsShownSignal : Signal;
    public sealed class HoleGameLostSignal : Signal<HoleGameLoseReason>;

    /// <summary>An item, by index and id, has fallen into the hole.</summary>
    public sealed class HoleGameItemEnteredHoleSignal : Signal<int, string>;

    /// <summary>The item is gone: every rule that reacts to swallowing listens here.</summary>
    public sealed class HoleGameItemConsumedSignal : Signal<int, string>;

    /// <summary>The hole has touched an item that rests.</summary>
    public sealed class HoleGameActivateItemPhysicsSignal : Signal<int>;

    /// <summary>A load is taken off its carrier; with the number of their group.</summary>
    public sealed class OnClearCarrierGroupSignal : Signal<int>;
    public sealed class OnHoleStartCoveredByItemSignal : Signal;
    public sealed class OnHoleEndCoveredByItemSignal : Signal;

    /// <summary>Few goal items are left, and none is visible, so the player may need help.</summary>
    public sealed class HoleGameOnXGoalItemOnScreenOffSignal : Signal;

    /// <summary>The number of remaining goal items at which help may be needed.</summary>
    public sealed class HoleGameSendGoalItemsOffScreenTargetSignal : Signal<int>;

    /// <summary>A goal, and how many are left of it.</summary>
    public sealed class HoleGameGoalAdvancedSignal : Signal<string, int>;
    public sealed class HoleGameGoalReachedShownSignal : Signal<string>;
    public sealed class HoleGameSpecialItemAdvancedSignal : Signal<string, HoleGameSpecialItemData>;

    public sealed class StartupItemsPreloadedSignal : Signal;
}
