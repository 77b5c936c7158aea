namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>Keyed by the event.</summary>
public sealed class MiniGameTutorialSeenSignal : IdentitySignal<string>;

/// <summary>Keyed by the event, with the step that comes into sight.</summary>
public sealed class MiniGameTutorialStepImpression : IdentitySignal<string, string>;

/// <summary>Keyed by the event, with the step that was done.</summary>
public sealed class MiniGameTutorialStepClicked : IdentitySignal<string, string>;
