using Newtonsoft.Json;
using RemoteContent;

namespace Quillfen.Nelvora.AssetManagement.Data;

/// <summary>How content from outside is fetched, and which bundles ship with the game because others need them.</summary>
public sealed record RemoteContentConfigModel
{
    /// <summary>Seconds of one attempt.</summary>
    public required int Timeout { get; init; }
    public required int RetryCount { get; init; }
    public required int RedirectLimit { get; init; }
    public required bool CacheBundles { get; init; }
    public required string[] DefaultDependencies { get; init; }

    [JsonIgnore]
    public RemoteContentProviderOptions RemoteContentProviderOptions => new(Timeout, RetryCount, RedirectLimit, CacheBundles);
}
