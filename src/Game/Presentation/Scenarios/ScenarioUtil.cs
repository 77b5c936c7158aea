using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Quillfen.ScenarioEditor;

/// <summary>For scripts that a view may lack.</summary>
public static class ScenarioUtil
{
    public static void ExecuteSafe(this ScenarioBase? scenarioBase)
    {
        if (scenarioBase.Alive())
            scenarioBase.Execute();
    }

    public static Task ExecuteCommandsSafe(this ScenarioBase? scenarioBase) =>
        scenarioBase.Alive() ? scenarioBase.ExecuteCommands() : Task.CompletedTask;

    public static void CancelExecutionSafe(this ScenarioBase? scenarioBase)
    {
        if (scenarioBase.Alive())
            scenarioBase.CancelExecution();
    }

    /// <summary>Ends at once, and without a failure, when the token is cancelled; so does the script at its next step.</summary>
    public static async Task ExecuteScenarioWithToken(this ScenarioBase scenario, CancellationToken token)
    {
        if (!token.IsCancellationRequested)
        {
            var run = scenario.ExecuteCommandsSafe();
            var cancelled = new TaskCompletionSource();
            using var registration = token.Register(cancelled.SetResult);
            await Tasks.Race(run, cancelled.Task);
            if (!token.IsCancellationRequested)
                return;
        }
        scenario.CancelExecution();
    }
}
