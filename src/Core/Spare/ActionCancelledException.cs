namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>For who runs an action after its end.</summary>
public sealed class ActionCancelledException(IAction action) : Exception($"Action {action} was already cancelled.");

/// <summary>For who runs an action after its end.</summary>
public sealed class ActionCompletedException(IAction action) : Exception($"Action {action} was already completed");

/// <summary>For who runs an action twice.</summary>
public sealed class ActionRunningException(IAction action) : Exception($"Action {action} is already running");
