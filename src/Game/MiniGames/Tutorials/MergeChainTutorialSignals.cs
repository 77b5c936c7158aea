using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <param name="TutorialAssets">The key is the step's name.</param>
/// <param name="OverridePriority">Below 1 the tutorial keeps the priority that it has.</param>
public sealed record MergeChainGameShowTutorialPayload(
    string EventId, string EventSubType, SequenceKind SequenceKind, IAction StepAction,
    Dictionary<string, IAsset> TutorialAssets, int OverridePriority);

public sealed class MergeChainGameShowTutorialSignal : Signal<MergeChainGameShowTutorialPayload>;

/// <summary>Carries the step's name.</summary>
public sealed class TriggerMergeChainGameTutorialCanvasSignal : Signal<IAsset, string>;
public sealed class MergeChainGameTutorialStepShownSignal : Signal;

/// <summary>The game never sends it.</summary>
public sealed class AddMergeChainGameActionSignal : Signal<SequenceKind, IAction>;

/// <summary>The tutorial goes on in the open garden.</summary>
public sealed class MergeChainGameInnerTutorialStartedSignal : Signal;

/// <summary>The tutorial leaves out how to drag.</summary>
public sealed class MergeChainGameInnerTutorialSkipSignal : Signal;

public sealed class MergeChainCloseRewardMapSignal : Signal;
