/*
 * Reads and writes the player's age status at one backend address: Ask gets it and Send posts to
 * it.
 */
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;

namespace Quillfen.Nelvora.KIdAgeVerification;

/// <summary>The player's age status at the backend.</summary>
public interface IAgeStatusLine
{
    /// <summary>Where the player can prove it.</summary>
    Task<AgeStatusResponse?> Ask();
    Task Send(SetAgeStatusRequest status);
}

public sealed class AgeStatusLine(HttpProxyFactory http, IBackendConfiguration backend, IUserInfo user) : IAgeStatusLine
{
    /// <summary>
    /// Created on first use and kept for later requests.
    /// </summary>
    private HttpProxy Http => field ??= http.Create(new() { VerboseLogging = false });

    /// <summary>
    /// Put together for each request, so it follows the current user: id 42 gives the path
    /// api/v1/users/42/age-status.
    /// </summary>
    private Uri Address => new UriBuilder(backend.ApiGatewayHostName) { Path = $"api/v1/users/{user.UserId}/age-status" }.Uri;

    public Task<AgeStatusResponse?> Ask() => Http.Get<AgeStatusResponse>(Address);
    public Task Send(SetAgeStatusRequest status) => Http.Post(Address, status);
}
