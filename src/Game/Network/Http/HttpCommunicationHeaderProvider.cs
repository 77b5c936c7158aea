/*
 * Supplies the platform and the version as headers for any address; the values are read once per
 * instance, and calls share one dictionary.
 */
using Nelvora.Core.Foundation;

namespace Quillfen.Nelvora.Network;

/// <summary>Tells the backend which game is calling.</summary>
public sealed class HttpCommunicationHeaderProvider : IHttpHeaderProvider
{
    private readonly Dictionary<string, string?> _headers = new()
    {
        ["X-Platform"] = EngineApplication.PlatformName,
        ["X-App-Version"] = EngineApplication.Version,
    };

    public Dictionary<string, string?> GetHeadersForUri(Uri uri) => _headers;
}
