using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Foundation;

/// <summary>Sees one part of every message that the backend pushes, before those for whom the message is meant.</summary>
public interface IResponseInterceptor
{
    /// <summary>A JSON path.</summary>
    string InterceptorKey { get; }
    void NotifyResponse(JToken token);
}
