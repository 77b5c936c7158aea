/*
 * Starts the injected analytics wrapper synchronously; the returned task is already complete.
 */
using Core.Analytics;
using Quillfen.Nelvora.Foundation.Commands;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializeQuillfenAnalyticsCommand(QuillfenAnalyticsWrapper wrapper) : ICommand
{
    public Task ExecuteAsync()
    {
        wrapper.Initialize();
        return Task.CompletedTask;
    }
}
