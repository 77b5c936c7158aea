using Core.BackendEnvironments;
using Nelvora.Core.StartUp;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Foundation.Commands;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializeMetricsTrackerCommand(OutsideServices outside) : ICommand
{
    public Task ExecuteAsync()
    {
        var environment = ServiceLocator.Get<IBackendEnvironmentService>() ?? throw new InvalidOperationException("no backend is known");
        outside.Call("metrics", $"reported to {environment.Environment.MetricUrl}");
        return Task.CompletedTask;
    }
}
