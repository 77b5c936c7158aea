using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <param name="TutorialAssets">The key is that of the step.</param>
/// <param name="OverridePriority">Below 1 the tutorial keeps the priority that it has.</param>
public sealed record PickingGameShowTutorialPayload(
    string EventId, string EventSubType, SequenceKind SequenceKind, IAction StepAction,
    Dictionary<string, IAsset> TutorialAssets, int OverridePriority);

public sealed class PickingGameShowTutorialSignal : Signal<PickingGameShowTutorialPayload>;
public sealed class TriggerPickingGameTutorialCanvasSignal : Signal<IAsset>;
public sealed class PickingGameTutorialStepShownSignal : Signal;

/// <summary>The game never sends it.</summary>
public sealed class AddPickingGameActionSignal : Signal<SequenceKind, IAction>;

/// <summary>The tutorial goes on at the open wall.</summary>
public sealed class PickingGameInnerTutorialStartedSignal : Signal;

/// <summary>Keyed by the event: everything has been explained.</summary>
public sealed class PickingGameShowInfoTutorialSignal : IdentitySignal<string>;
