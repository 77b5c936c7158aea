/*
 * Plays the steps of a scenario one after another, once or in a loop. Execute and ExecuteCommands
 * both lead to ExecuteCommandsFrameTask, which picks the current token and hands it down to the
 * pass over the steps. There it is checked before each step that isn't muted, so a cancellation
 * takes effect between steps and doesn't interrupt one. Run catches the failure of a step, and the
 * script goes on with the next.
 */
using Quillfen.ScenarioEditor;

namespace Common.ScenarioEditor;

public sealed partial class Scenario
{
    private CancellationTokenSource? cancelTokenSource;

    /// <summary>
    /// Falls back to false after each step, so a false value alone doesn't prove that the run is
    /// over.
    /// </summary>
    public override bool IsInExecution { get; set; }

    public override void Execute() => ExecuteCommandsFrameTask().Forget();
    public override Task ExecuteCommands() => ExecuteCommandsFrameTask();

    public override async Task ExecuteCommandsFrameTask()
    {
        IsInExecution = true;
        if (uncancelTokenOnPlay)
            RestoreCancelToken();
        // A cancelled run stays cancelled, also when another has begun with a new token since.
        var own = cancelTokenSource?.Token ?? CancellationToken.None;
        if (loopScenario)
            await ExecuteCommandsInLoopInternal(own);
        else
            await ExecuteCommandsInternal(own);
        IsInExecution = false;
    }

    public override void CancelExecution()
    {
        cancelTokenSource?.Cancel();
        IsInExecution = false;
    }

    /// <summary>
    /// Replaces only a cancelled source. One that is still good is kept, so overlapping runs share
    /// it and one cancellation ends them all.
    /// </summary>
    public override void RestoreCancelToken()
    {
        if (cancelTokenSource is { IsCancellationRequested: true })
            cancelTokenSource = null;
        cancelTokenSource ??= new CancellationTokenSource();
    }

    private async Task ExecuteCommandsInLoopInternal(CancellationToken own)
    {
        IsInExecution = true;
        while (!own.IsCancellationRequested)
        {
            var frame = GameHost.Current.Clock.Frame;
            await ExecuteCommandsInternal(own);
            // Otherwise, steps that never wait would keep this frame running forever.
            if (GameHost.Current.Clock.Frame == frame)
                await Wait.NextFrame(CancellationToken.None);
        }
    }

    private async Task ExecuteCommandsInternal(CancellationToken own)
    {
        // Has to come before the loop, since a stored script may have no steps in the list until
        // they are read here.
        LoadCommands();
        for (var i = 0; i < commands.Count; i++)
        {
            if (commands[i].muted)
                continue;
            if (own.IsCancellationRequested)
                return;
            IsInExecution = true;
            await Run(commands[i]);
            IsInExecution = false;
        }
    }

    private async Task Run(BaseCommand command)
    {
        command.executingInProgress = true;
        try
        {
            var work = command.Execute();
            // An error that Execute throws directly is caught below for both kinds of step. If the
            // step isn't awaited, executingInProgress turns false while its work may still be
            // going on.
            if (command.WaitForComplete)
                await work;
            else
                _ = ExecuteCommandWithoutWaiting(command, work);
        }
        catch (Exception error)
        {
            Report(command, error);
        }
        finally
        {
            command.executingInProgress = false;
        }
    }

    /// <summary>
    /// Watches work that the script doesn't wait for: its failure may come after Run has returned,
    /// too late for the catch there.
    /// </summary>
    private async Task ExecuteCommandWithoutWaiting(BaseCommand command, Task work)
    {
        try
        {
            await work;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            Report(command, error);
        }
    }

    private void Report(BaseCommand command, Exception error)
    {
        if (!ShouldReportScenarioErrors || error is OperationCanceledException)
            return;
        var place = HasObject ? SceneObject.Name : "";
        var message = $"Scenario failed to execute a command of type {command.GetType().Name} path: {place}.\n{error}";
        if (Logger is { } logger)
            logger.Error(message, "scenario");
        else
            Log.Error(message);
    }
}
