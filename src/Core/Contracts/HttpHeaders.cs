using System.Net.Http.Headers;

namespace Quillfen.Nelvora.Network;

/// <summary>Adds headers to every call of the backend.</summary>
public interface IHttpHeaderProvider
{
    Dictionary<string, string?>? GetHeadersForUri(Uri uri);
}

/// <summary>Hears the headers of every answer.</summary>
public interface IResponseHeaderHandler
{
    void ProcessHeaders(HttpResponseHeaders headers);
    void ProcessHeaders(IReadOnlyDictionary<string, string> headers);
}
