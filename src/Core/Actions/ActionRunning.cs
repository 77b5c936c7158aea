using Logger.Services;

namespace Quillfen.Nelvora.ActionSequencer;

internal static class ActionRunning
{
    /// <summary>Returns false if the action has thrown; the caller then counts it as done.</summary>
    public static bool TryRun(this IAction action)
    {
        try
        {
            action.Run();
            return true;
        }
        catch (Exception error)
        {
            CoreLogger.LogError(
                $"Attempted to run the action {action} but there are errors, completing the action immediately. Message:{error}",
                "ActionSequence");
            return false;
        }
    }
}
