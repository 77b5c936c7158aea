/*
 * Turns a failed request into one exception type; the compiler treats code after the call as
 * unreachable.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quillfen.Nelvora.Network;

public interface IEngineWebRequestExceptionHandler
{
    /// <summary>Always throws a <see cref="BackendCommunicationException"/>.</summary>
    [DoesNotReturn]
    void HandleException(Exception exception, Uri uri, Guid requestId);
}
