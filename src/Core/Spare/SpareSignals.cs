using Nelvora.Core.Signals;
// The namespace Core.Signal hides the class of that name.
using News = Nelvora.Core.Signals.Signal;

namespace Core.Signal;

// Nobody raises or hears them. They tell of the device, of boards that consist of tiles, of rooms and of the masters.
public sealed class ApplicationWillEnterForegroundSignal : News;
public sealed class TriggerOnPauseSignal : News;
public sealed class LevelDestroySignal : News;
public sealed class CollectableTabActivatedSignal : News;
public sealed class OnStackAlertStartedSignal : News;
public sealed class OnStackAlertStoppedSignal : News;
public sealed class OnStackSizeChangedSignal : Signal<int>;
public sealed class OnStackSizeChangedAfterHolderCalculationSignal : Signal<int>;
public sealed class TileClickFailSignal : News;
public sealed class SplitChangeAnimationCompletedSignal : News;
public sealed class ExtendedMatchSignal : News;
public sealed class RemoveMatchEffectsSignal : News;
public sealed class RoomProgressChangedSignal : News;
public sealed class RoomItemClaimedSignal : Signal<int, int>;
public sealed class RoomScreenshotSignal : Signal<int>;
public sealed class NelvoMasterStatusUpdatedSignal : News;
public sealed class NelvoMasterActivatedSignal : News;
public sealed class LobbyTutorialStepCompletedSignal : Signal<string>;
