using Nelvora.Core.Signals;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <param name="X">The column.</param>
/// <param name="Y">The row.</param>
/// <param name="StageIndex">The board that it was tapped on may have been left since.</param>
public sealed record PickingGameTileClickedPayload(int X, int Y, int StageIndex);

/// <param name="X">The column.</param>
/// <param name="Y">The row.</param>
/// <param name="RevealedItemId">What was found with this tile, if anything.</param>
public sealed record PickingGameTileRevealedPayload(int X, int Y, string? RevealedItemId);

public sealed record PickingGameUpdateIndicatorsPayload(bool ShowInfoIndicator, int UnclaimedRewards, bool IsImmediate);

public sealed record PickingGameShowTutorialPayload(
    string EventId, string EventSubType, SequenceKind SequenceKind, IAction StepAction, Dictionary<string, IAsset> TutorialAssets, int OverridePriority);

// These are keyed by the event's id.

public sealed class PickingGameTileClickedSignal : IdentitySignal<string, PickingGameTileClickedPayload>;

/// <summary>The tile was paid for.</summary>
public sealed class PickingGameTileRevealedSignal : IdentitySignal<string, PickingGameTileRevealedPayload>;
public sealed class PickingGameUpdateIndicatorsSignal : IdentitySignal<string, PickingGameUpdateIndicatorsPayload>;

// And these concern whichever lesson runs.

public sealed class PickingGameShowTutorialSignal : Signal<PickingGameShowTutorialPayload>;
public sealed class TriggerPickingGameTutorialCanvasSignal : Signal<IAsset>;
public sealed class PickingGameTutorialStepShownSignal : Signal;
