/*
 * Lets a caller start, await or cancel a script without first checking that it is there, and tie a
 * run to a token from outside.
 */
namespace Quillfen.ScenarioEditor;

/// <summary>For scenarios that a view may not have.</summary>
public static class ScenarioUtil
{
    public static void ExecuteSafe(this ScenarioBase? scenarioBase)
    {
        if (scenarioBase.Alive())
            scenarioBase.Execute();
    }

    public static Task ExecuteCommandsSafe(this ScenarioBase? scenarioBase) =>
        scenarioBase.Alive() ? scenarioBase.ExecuteCommands() : Task.CompletedTask;

    public static Task ExecuteCommandsSafeFrameTask(this ScenarioBase? scenarioBase) =>
        scenarioBase.Alive() ? scenarioBase.ExecuteCommandsFrameTask() : Task.CompletedTask;

    public static void CancelExecutionSafe(this ScenarioBase? scenarioBase)
    {
        if (scenarioBase.Alive())
            scenarioBase.CancelExecution();
    }

    /// <summary>Ends at once, and without a failure, when the token is cancelled; so does the script at its next step.</summary>
    public static async Task ExecuteScenarioWithToken(this ScenarioBase scenario, CancellationToken token)
    {
        // With a token that is already cancelled, no run begins. If the token wins later, the run
        // is no longer awaited, and its current step finishes by itself.
        if (!token.IsCancellationRequested && await EndsBefore(token, scenario.ExecuteCommandsSafeFrameTask()))
            return;
        scenario.CancelExecution();
    }

    private static async Task<bool> EndsBefore(CancellationToken token, Task run)
    {
        var cancelled = new TaskCompletionSource();
        // Register calls back at once if the token has been cancelled since the check, so that
        // isn't missed. Disposing it detaches the callback from a token that outlives the run.
        using var registration = token.Register(cancelled.SetResult);
        try
        {
            return await Tasks.Race(run, cancelled.Task) == 0;
        }
        catch (OperationCanceledException)
        {
            // A run that ends as cancelled counts as ended; other failures reach the caller.
            return true;
        }
    }
}
