namespace Nelvora.Engine.Hosting;

/// <summary>Helpers for parallel tasks, and for tasks that aren't awaited.</summary>
public static class Tasks
{
    /// <summary>Completes when all tasks have completed, and fails as soon as one of them has failed, without waiting for the others.</summary>
    public static async Task AllOrFirstFailure(IEnumerable<Task> tasks)
    {
        var running = tasks.ToList();
        while (running.Count > 0)
        {
            var done = await Task.WhenAny(running);
            running.Remove(done);
            try
            {
                await done;
            }
            catch
            {
                foreach (var left in running)
                    Observe(left);
                throw;
            }
        }
    }

    /// <summary>Waits for all, however many fail; then fails with everything that went wrong.</summary>
    public static async Task All(IEnumerable<Task> tasks)
    {
        var all = Task.WhenAll(tasks);
        try
        {
            await all;
        }
        catch when (all.Exception is { InnerExceptions.Count: > 1 } several)
        {
            throw several;
        }
    }

    /// <summary>The place of the first that ends; its failure is thrown, the others go on.</summary>
    public static async Task<int> Race(params Task[] tasks)
    {
        var first = await Task.WhenAny(tasks);
        foreach (var other in tasks)
        {
            if (other != first)
                Observe(other);
        }
        await first;
        return Array.IndexOf(tasks, first);
    }

    /// <summary>For tasks that aren't awaited. Errors are reported, but cancellations aren't.</summary>
    public static void Forget(this Task task)
    {
        if (task.IsFaulted)
            GameHost.Current.Report(task.Exception.GetBaseException());
        else if (!task.IsCompleted)
            _ = ReportLater(task, GameHost.Latest);
    }

    /// <summary>Reports a later error. It isn't "async void", since test frameworks would wait for its end.</summary>
    private static async Task ReportLater(Task task, GameHost? host)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            // Reported in a frame, so that it is noticed even without a listener, and by the game that has started the task.
            host?.Main.Post(_ => host.Report(error), null);
        }
    }

    /// <summary>Prevents a late failure from counting as unobserved.</summary>
    private static void Observe(Task task) =>
        task.ContinueWith(static late => late.Exception, TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously);
}
