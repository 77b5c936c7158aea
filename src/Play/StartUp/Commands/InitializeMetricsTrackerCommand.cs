/*
 * Gives the metrics manager the metric address of the current backend environment, so the
 * environment has to be chosen before this runs.
 */
using Core.BackendEnvironments;
using Core.MetricsNS;
using Quillfen.Nelvora.Foundation.Commands;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializeMetricsTrackerCommand(MetricsTrackerManager metrics, IBackendEnvironmentService environment) : ICommand
{
    public Task ExecuteAsync()
    {
        metrics.Initialize(environment.Environment.MetricUrl);
        return Task.CompletedTask;
    }
}
