using Nelvora.Engine.Web;

namespace Quillfen.Nelvora.Network;

/// <summary>The one failure that callers of the backend have to expect.</summary>
public sealed class BackendCommunicationException(int statusCode, string details, Guid requestId, Exception inner)
    : Exception("There was an error communicating with backend service.", inner)
{
    /// <summary>0 if there was no answer.</summary>
    public int StatusCode => statusCode;

    /// <summary>The text of the backend's answer, or a fixed reason.</summary>
    public string Details => details;
    public Guid RequestId => requestId;
}

/// <summary>A web request that has ended in anything but success.</summary>
public sealed class EngineWebRequestException(WebResult result) : Exception(result.Error)
{
    public WebResult Result => result;
}
