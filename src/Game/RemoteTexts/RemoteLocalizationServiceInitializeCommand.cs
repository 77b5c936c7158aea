/*
 * Gives the localization service a file cache and web access to the environment's static address,
 * with a timeout of 5 seconds; the service then loads the cached texts of the current language,
 * and nothing is downloaded yet.
 */
using Core.BackendEnvironments;
using Quillfen.Nelvora.Foundation.Commands;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Makes the texts of the last download available before anything is shown.</summary>
public sealed class RemoteLocalizationServiceInitializeCommand(
    IBackendEnvironmentService backendEnvironmentService, IRemoteLocalizationService remoteLocalizationService) : ICommand
{
    private const int TimeoutSeconds = 5;

    public Task ExecuteAsync()
    {
        remoteLocalizationService.Initialize(
            new FileSystemCache(), new HttpWebRequest(backendEnvironmentService.Environment.StaticUrl, TimeoutSeconds));
        return Task.CompletedTask;
    }
}
