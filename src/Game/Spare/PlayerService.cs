/*
 * Sends delete requests for the current user to the cheats gateway and turns the outcome into a
 * response record. Both public methods go through Delete, giving it the last part of the path, the
 * answer for success and a way to build the answer for failure.
 */
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;

namespace Modules.SocialLogin.Scripts.Runtime;

/// <summary>What became of the question.</summary>
public sealed record RemoveUserHttpResponse(bool IsSuccessful, ErrorType ErrorType = ErrorType.Empty, string? ErrorInfo = null);

/// <summary>What became of the question.</summary>
public sealed record DeleteInviteProgressHttpResponse(bool IsSuccessful, ErrorType ErrorType = ErrorType.Empty, string? ErrorInfo = null);

/// <summary>Lets developers begin anew at the backend.</summary>
public sealed class PlayerService(IUserInfo userInfo, IBackendConfiguration backend, HttpProxyFactory http)
{
    private readonly HttpProxy _http = http.Create();

    public Task<RemoveUserHttpResponse> RemoveUser() =>
        Delete("user", new RemoveUserHttpResponse(true), static (type, message) => new RemoveUserHttpResponse(IsSuccessful: false, type, message));

    public Task<DeleteInviteProgressHttpResponse> DeleteInviteProgress() =>
        Delete("progress", new DeleteInviteProgressHttpResponse(true), static (type, message) =>
            new DeleteInviteProgressHttpResponse(IsSuccessful: false, type, message));

    /// <summary>
    /// A BackendCommunicationException becomes a failure with its type and message. Other
    /// exceptions reach whoever awaits the task.
    /// </summary>
    private async Task<T> Delete<T>(string what, T success, Func<ErrorType, string, T> failure)
    {
        try
        {
            // The user id is escaped so that it stays one segment of the path: a slash in it
            // becomes %2F.
            await _http.Delete(
                new UriBuilder(backend.CheatsApiGatewayHostName) { Path = $"/cheats-api/users/{Uri.EscapeDataString(userInfo.UserId)}/{what}" }.Uri);
            return success;
        }
        catch (BackendCommunicationException error)
        {
            HttpMigrationUtilities.GetErrorTypeAndMessage(error.Details, out var type, out var message);
            return failure(type, message);
        }
    }
}
