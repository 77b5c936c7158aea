using Core.BackendEnvironments;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.Settings;

/// <summary>
/// Where the game's pages on the web lie, and what it is known by at the service that keeps consents: configuration/addresses.json.
/// Pages without a host of their own are shown by the backend.
/// </summary>
public sealed record WebAddresses
{
    public Uri? LegalPages { get; init; }
    public Uri? HelpDesk { get; init; }

    /// <summary>The number of the help desk's form.</summary>
    public required string HelpDeskForm { get; init; }

    /// <summary>The page where players can delete their account.</summary>
    public Uri? PrivacyRequests { get; init; }
    public required string ConsentDataHost { get; init; }
    public required string ConsentStorageHost { get; init; }
    public required string ConsentDomain { get; init; }

    public static WebAddresses Current => GameHost.Current.Part<ContentResources>().Load<WebAddresses>("configuration/addresses")!;

    /// <summary>A page below one of the hosts.</summary>
    public static string At(Uri? host, string path) => $"{host ?? GameHost.Current.Part<BackendAddress>().Url}{path}";
}
