/*
 * Downloads one level's text through a proxy created once with a fixed timeout, and sends
 * analytics and metrics for the start and then for success or failure. A
 * BackendCommunicationException becomes null, while other exceptions reach the caller.
 */
using System.Diagnostics;
using System.Net;
using Core.BackendEnvironments;
using Modules.Level.Scripts.Stats;
using Quillfen.Nelvora.Network;

namespace Levels.FileSource;

/// <summary>Gets the text of a level from the backend's static content, and reports how that went.</summary>
public sealed class LevelDownload(
    HttpProxyFactory http, IBackendEnvironmentService environment,
    LevelMetricsService levelMetricsService, LevelAnalyticsService levelAnalyticsService)
{
    private const double Seconds = 10;
    private const int RequestTimeout = 408, GatewayTimeout = 504;

    private readonly HttpProxy _proxy = http.Create(new HttpProxyCreationParams { Timeout = Seconds });

    /// <summary>Null if the backend refuses or doesn't answer.</summary>
    public async Task<string?> Get(string levelId, string path, string configurationName)
    {
        // A path such as "levels/Level_12.json" is reported as "Level_12".
        var assetRef = Path.GetFileNameWithoutExtension(path);
        levelAnalyticsService.SendLevelDownloadingStarted(levelId, configurationName, assetRef);
        levelMetricsService.SendLevelDownloadingStarted(configurationName);
        var watch = Stopwatch.StartNew();
        try
        {
            // The path is resolved against the base address: an absolute path replaces the base,
            // and the base's last folder is kept only if it ends with a slash.
            var text = await _proxy.Get<string>(new Uri(new Uri(environment.Environment.StaticContentUrl), path));
            var seconds = (float)watch.Elapsed.TotalSeconds;
            levelAnalyticsService.SendLevelDownloadingCompleted(levelId, seconds, configurationName, assetRef);
            levelMetricsService.SendLevelDownloadingCompleted(seconds, configurationName);
            return text;
        }
        catch (BackendCommunicationException error)
        {
            // The cast gives a readable name, so 404 is reported as "NotFound"; a number without a
            // name stays a number.
            var status = (HttpStatusCode)error.StatusCode;
            // Analytics gets "timeout" for 408 and 504 and the full details otherwise, while the
            // metrics below get just the status.
            levelAnalyticsService.SendLevelDownloadingError(
                levelId,
                error.StatusCode is RequestTimeout or GatewayTimeout ? "timeout" : $"{error.Message}, Detail: {error.Details}, StatusCode: {status}",
                configurationName: null, assetRef: null);
            levelMetricsService.SendLevelDownloadingError($"{status}", configurationName);
            return null;
        }
    }
}
