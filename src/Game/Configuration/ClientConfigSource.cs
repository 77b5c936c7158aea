/*
 * Fetches the settings needed before login and puts them in the shared ConfigurationService, so
 * that its other users see the same object that Get returns. Offline, the stored copy is read;
 * online, the backend is asked and its answer is stored for a later offline start. A failed
 * request yields null.
 */
using System.Net;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Configuration;

/// <summary>Brings what is needed before the player logs in. Without a connection the last one serves.</summary>
public sealed class ClientConfigSource(
    ConfigurationService configuration, HttpProxyFactory http, IBackendConfiguration backend, IOfflineService offline, IOfflineStorageService storage, ILogger logger)
{
    private const double Seconds = 10;

    private readonly HttpProxy _http = http.Create(new() { Timeout = Seconds });

    /// <summary>Nothing when it can't be had; what was known stays.</summary>
    public async Task<ClientConfigData?> Get()
    {
        if (offline.IsOffline)
            return configuration.ClientConfigData = await storage.GetDataAsync<ClientConfigData>(OfflineStorageType.ClientConfig);
        var address = new UriBuilder(backend.ApiGatewayHostName) { Path = "api/v1/client/config" }.Uri;
        try
        {
            // The assignment runs only after the request succeeds, so a
            // BackendCommunicationException leaves the former value in place.
            configuration.ClientConfigData = await _http.Get<ClientConfigData>(address);
            await storage.SaveDataAsync(OfflineStorageType.ClientConfig, configuration.ClientConfigData);
            return configuration.ClientConfigData;
        }
        catch (BackendCommunicationException error)
        {
            // A timeout (status 408) returns null without an error in the log; other failed
            // requests are logged with their address and request id.
            if (error.StatusCode != (int)HttpStatusCode.RequestTimeout)
            {
                logger.Error(
                    $"Failed to fetch pre-login configuration. StatusCode: {(HttpStatusCode)error.StatusCode}. Details: {error.InnerException?.Message ?? error.Message}, "
                    + $"Path: {address}, RequestId: {error.RequestId}, FullException: {error}");
            }
            return null;
        }
    }
}
